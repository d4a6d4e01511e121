using System.Diagnostics;
using System.IO.Pipes;
using System.Runtime.InteropServices;
using System.Security.Cryptography;
using System.Text;

namespace LanternTiles.Engine;

/// <summary>
/// Keeps a folder for the program that was started first: two would overwrite each other's entries. Whoever comes later
/// only calls the first one, which then shows its window.
/// </summary>
internal sealed class FirstRun : IDisposable
{
    private const int AnyProgram = -1;
    private static readonly TimeSpan answerTime = TimeSpan.FromSeconds(2);
    private static readonly TimeSpan longestEnd = TimeSpan.FromSeconds(5); // from the moment in which the window goes

    private readonly FileStream? hold;
    private readonly CancellationTokenSource end = new();
    private readonly Task listening;

    private FirstRun(FileStream? hold, string folder, Func<bool> called)
    {
        this.hold = hold;
        listening = Task.Run(() => Listen(NameOf(folder), called, end.Token));
    }

    /// <summary>Null when another program has the folder; it has been called. One that is about to end is waited for.</summary>
    /// <param name="called">Runs on a worker. Gives false when this program is about to end.</param>
    public static FirstRun? Begin(string folder, Func<bool> called)
    {
        for (var waited = Stopwatch.StartNew(); waited.Elapsed < longestEnd; Thread.Sleep(50))
        {
            try
            {
                return new FirstRun(new FileStream(Path.Combine(folder, "lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None), folder, called);
            }
            catch (IOException error) when (IsHeld(error))
            {
                if (Task.Run(() => Call(NameOf(folder))).Result)
                    return null;
            }
            catch (Exception error) when (error is IOException or UnauthorizedAccessException)
            {
                Log.Exception(error, folder); // a disk that takes no lock takes no entries either
                return new FirstRun(null, folder, called);
            }
        }
        Log.Warning("The first program doesn't answer");
        return null;
    }

    public void Dispose()
    {
        end.Cancel();
        Task.WaitAny(listening); // its end would take the next program's pipe away
        hold?.Dispose();
    }

    /// <summary>By the system's number for a file that is in use: of Windows, Linux, macOS.</summary>
    private static bool IsHeld(IOException error) => error.HResult is unchecked((int)0x80070020) or 11 or 35;

    private static async Task Listen(string name, Func<bool> called, CancellationToken end)
    {
        try
        {
            using var pipe = new NamedPipeServerStream(name, PipeDirection.InOut, 1, PipeTransmissionMode.Byte, PipeOptions.Asynchronous | PipeOptions.CurrentUserOnly);
            while (true)
            {
                await pipe.WaitForConnectionAsync(end);
                await Answer(pipe, called, end);
                pipe.Disconnect();
            }
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or OperationCanceledException)
        {
            if (!end.IsCancellationRequested)
                Log.Exception(error, "A second start will not be heard");
        }
    }

    /// <summary>
    /// The caller speaks first, once he has made sure whose pipe this is: who hangs up before breaks off that check. The
    /// answer is one byte, or none when this program is about to end.
    /// </summary>
    private static async Task Answer(PipeStream pipe, Func<bool> called, CancellationToken end)
    {
        using var timeout = CancellationTokenSource.CreateLinkedTokenSource(end);
        timeout.CancelAfter(answerTime);
        var word = new byte[1];
        try
        {
            _ = await pipe.ReadAsync(word, timeout.Token);
            if (!called())
                return;
            await pipe.WriteAsync(word, timeout.Token);
            _ = await pipe.ReadAsync(word, timeout.Token); // until he hangs up, as Windows drops what he hasn't read by then
        }
        catch (Exception error) when (error is IOException or OperationCanceledException && !end.IsCancellationRequested)
        {
            Log.Info($"The other start says nothing: {error.Message}");
        }
    }

    /// <returns>False when no answer comes: the first program is about to end, or hangs.</returns>
    private static async Task<bool> Call(string name)
    {
        using var timeout = new CancellationTokenSource(answerTime);
        var word = new byte[1];
        try
        {
            if (OperatingSystem.IsWindows())
                AllowSetForegroundWindow(AnyProgram);
            using var pipe = new NamedPipeClientStream(".", name, PipeDirection.InOut, PipeOptions.Asynchronous | PipeOptions.CurrentUserOnly);
            await pipe.ConnectAsync(200, timeout.Token);
            await pipe.WriteAsync(word, timeout.Token);
            return await pipe.ReadAsync(word, timeout.Token) > 0;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or TimeoutException or OperationCanceledException)
        {
            return false;
        }
    }

    /// <summary>Each folder has its own, short enough for every system.</summary>
    private static string NameOf(string folder) =>
        "run-" + Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(Path.GetFullPath(folder))))[..16];

    /// <summary>Windows lets a window come forward only if the program that the player has just started agrees.</summary>
    [DllImport("user32")]
    private static extern int AllowSetForegroundWindow(int program);
}
