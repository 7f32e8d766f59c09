namespace Corvane.Gui;

/// <summary>A base class for screens that explain a feature in a few steps. Each step has a picture and a sentence.</summary>
public abstract class TipScreen : PopupScreen, IScreenSetup
{
    const float StepHeight = 140, StepGap = 10, HeightWithoutSteps = 130;

    protected TipScreen(Lkey header, params ReadOnlySpan<(string Icon, Lkey Text)> steps)
        : base(header, width: 900, height: HeightWithoutSteps + steps.Length * (StepHeight + StepGap))
    {
        var list = new Column { Gap = StepGap };
        foreach (var (icon, text) in steps)
        {
            var sentence = Lettering.Sentence("", 32).Localized(text).Aligned(0).Sized(610, StepHeight);
            list.Add(new Row { Gap = 30, Children = [Icons.Image(icon, StepHeight), sentence] });
        }
        Content.Add(list.In(Anchor.TopLeft, new(50, 60)));
    }

    /// <summary>Does nothing, because the steps never change.</summary>
    public Task Setup() => Task.CompletedTask;
}
