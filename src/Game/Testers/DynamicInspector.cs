using System.Globalization;

namespace LanternTiles;

/// <summary>Shows values of a running game by name, each with a control that changes it.</summary>
public sealed class DynamicInspector : Behaviour
{
    private readonly Node goContent = null!;
    private readonly Template goTemplateBool = null!, goTemplateFloat = null!;

    public bool IsEmpty => goContent.Children.IsEmpty;

    public void Add(string name, Func<bool> getter, Action<bool> setter)
    {
        var toggle = MakeRow(goTemplateBool, name).GetBelow<Toggle>()!;
        toggle.IsOn = getter();
        toggle.Changed += setter;
    }

    /// <param name="max">The right end of the slider; the left one is 0.</param>
    public void AddFloat(string name, Func<float> getter, Action<float> setter, float max = 1)
    {
        var row = MakeRow(goTemplateFloat, name);
        var (slider, number) = (row.GetBelow<Slider>()!, row.Find("Value")!.Get<Text>()!);
        slider.Max = max;
        slider.Value = getter();
        Show(slider.Value);
        slider.Changed += value =>
        {
            setter(value);
            Show(value);
        };

        void Show(float value) => number.Value = value.ToString("0.###", CultureInfo.InvariantCulture);
    }

    private Node MakeRow(Template template, string name)
    {
        var row = template.Make(goContent);
        row.GetBelow<Text>()!.Value = name;
        return row;
    }
}
