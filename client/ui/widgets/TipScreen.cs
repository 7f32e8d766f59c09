namespace Corvane.Gui;

/// <summary>A base class for screens that explain a feature in a few steps. Each step has a picture and a sentence.</summary>
public abstract class TipScreen : PopupScreen, IScreenSetup
{
    const float StepHeight = 150;

    protected TipScreen(Lkey header, params ReadOnlySpan<(string Icon, Lkey Text)> steps) : base(header, 900, 130 + steps.Length * StepHeight)
    {
        for (int i = 0; i < steps.Length; i++)
        {
            var text = Lettering.Sentence("", 32).Localized(steps[i].Text);
            text.Align = new(0, .5f);
            Content.Add(Icons.Image(steps[i].Icon, 140).Around(120, 130 + i * StepHeight), text.At(220, 60 + i * StepHeight, 610, 140));
        }
    }

    public Task Setup() => Task.CompletedTask;
}
