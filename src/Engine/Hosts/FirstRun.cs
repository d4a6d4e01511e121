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
    private const int CallTimeout = 2000;
    private const int AnyProgram = -1;

    private readonly FileStream? hold;
    private readonly CancellationTokenSource end = new();

    private FirstRun(FileStream? hold, string folder, Action called)
    {
        this.hold = hold;
        _ = Listen(NameOf(folder), called, end.Token);
    }

    /// <summary>Null when another program has the folder; it has been called.</summary>
    /// <param name="called">Runs on a worker.</param>
    public static FirstRun? Begin(string folder, Action called)
    {
        try
        {
            return new FirstRun(new FileStream(Path.Combine(folder, "lock"), FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None), folder, called);
        }
        catch (IOException error) when (IsHeld(error))
        {
            Call(NameOf(folder));
            return null;
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            Log.Exception(error, folder); // a disk that takes no lock takes no entries either
            return new FirstRun(null, folder, called);
        }
    }

    public void Dispose()
    {
        end.Cancel();
        hold?.Dispose();
    }

    /// <summary>By the system's number for a file that is in use: of Windows, Linux, macOS.</summary>
    private static bool IsHeld(IOException error) => error.HResult is unchecked((int)0x80070020) or 11 or 35;

    private static async Task Listen(string name, Action called, CancellationToken end)
    {
        try
        {
            using var pipe = new NamedPipeServerStream(name, PipeDirection.InOut, 1, PipeTransmissionMode.Byte, PipeOptions.Asynchronous | PipeOptions.CurrentUserOnly);
            while (true)
            {
                await pipe.WaitForConnectionAsync(end);
                await Hear(pipe);
                called();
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
    /// Waits for the other side's word, or until it hangs up. The caller first makes sure whose pipe this is: who hangs up
    /// before he has spoken breaks off that check.
    /// </summary>
    private static async Task Hear(PipeStream pipe)
    {
        using var timeout = new CancellationTokenSource(CallTimeout);
        try
        {
            _ = await pipe.ReadAsync(new byte[1], timeout.Token);
        }
        catch (Exception error) when (error is IOException or OperationCanceledException)
        {
            Log.Info($"The other start says nothing: {error.Message}");
        }
    }

    private static void Call(string name)
    {
        try
        {
            if (OperatingSystem.IsWindows())
                AllowSetForegroundWindow(AnyProgram);
            using var pipe = new NamedPipeClientStream(".", name, PipeDirection.InOut, PipeOptions.Asynchronous | PipeOptions.CurrentUserOnly);
            pipe.Connect(CallTimeout);
            pipe.WriteByte(1);
            Hear(pipe).GetAwaiter().GetResult();
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException or TimeoutException)
        {
            Log.Exception(error, "The first program doesn't answer");
        }
    }

    /// <summary>Each folder has its own, short enough for every system.</summary>
    private static string NameOf(string folder) =>
        "run-" + Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(Path.GetFullPath(folder))))[..16];

    /// <summary>Windows lets a window come forward only if the program that the player has just started agrees.</summary>
    [DllImport("user32")]
    private static extern int AllowSetForegroundWindow(int program);
}
