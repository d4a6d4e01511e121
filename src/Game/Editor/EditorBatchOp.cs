/*
 * Starts test games over a range of map numbers and shows their progress, and hands export and
 * import to the editor. The test button locks itself and starts a routine of the editor; a
 * callback raises idx and notes the file name, and stopTest ends the routine and frees the button.
 * Each start resets the counters that the progress text reads.
 */
using System.Globalization;

namespace LanternTiles;

/// <summary>The panel for a range of maps: tests them, and takes their settings to a spreadsheet and back.</summary>
public sealed class EditorBatchOp : Behaviour
{
    private readonly Toggle ToggleUseChapter = null!, ToggleSimulate = null!, ToggleStructMode = null!;
    private readonly TextField inputStart = null!, inputEnd = null!, inputTimes = null!;
    private readonly Text txtTestInfo = null!;
    private readonly Button btnBathTest = null!, btnStopTest = null!, btnBathExport = null!, btnBathImport = null!;

    private Routine? testCoroutine;
    private int idx, cnt;
    private string lastName = "";
    private double startAt;

    private static MapEditorScene2D editor => MapEditorScene2D.getInstance()!;
    private bool isChapter => ToggleUseChapter.IsOn;

    protected override void Started()
    {
        // Set before the handler is attached, so that showing the stored value doesn't write it
        // back.
        ToggleStructMode.IsOn = editor.config.testConfig.IsStrictModeCheck;
        ToggleStructMode.Changed += isOn => editor.config.testConfig.IsStrictModeCheck = isOn;
        btnBathTest.Clicked = startTest;
        btnStopTest.Clicked = stopTest;
        btnBathExport.Clicked = () => editor.ExportAllMaps(isChapter);
        btnBathImport.Clicked = () => editor.askForImport(isChapter);
    }

    private void startTest()
    {
        // Both ends count: 5 to 8 makes cnt 4, and an idx of 3 then shows as 75 percent.
        var (start, end) = (ReadInt(inputStart, 1), ReadInt(inputEnd, 1));
        (idx, cnt, lastName, startAt) = (0, end - start + 1, "", Time.Now);
        btnBathTest.SetUsable(false);
        testCoroutine = editor.Run(editor.getTestAllMaps(start, end, ReadInt(inputTimes, 100), isChapter, !ToggleSimulate.IsOn, stopTest, info =>
        {
            idx++;
            lastName = info.FileName;
            showProgress();
        }, showProgress));
    }

    private void stopTest()
    {
        testCoroutine?.Stop();
        testCoroutine = null;
        btnBathTest.SetUsable(true);
    }

    private void showProgress() => txtTestInfo.Value = string.Create(CultureInfo.InvariantCulture,
        $"{idx},{lastName}: {(float)idx / cnt:P}, {Time.Now - startAt:#0.00}s");

    /// <summary>
    /// Only text that isn't a whole number gives the default; 0 and negative numbers pass as they
    /// are.
    /// </summary>
    private static int ReadInt(TextField field, int defaultValue) => int.TryParse(field.Text, out var number) ? number : defaultValue;
}
