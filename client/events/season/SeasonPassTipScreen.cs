using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui.Events;

/// <summary>Explains how the season works, and shows the award of its last stage.</summary>
public sealed class SeasonPassTipScreen : UIScreen, IScreenSetup
{
    const float StepHeight = 158;

    static readonly Lkey Header = "How the lanterns are lit";
    static readonly Lkey Step1 = "Your daily work completes the tasks. Each brings leaves.";
    static readonly Lkey Step2 = "Collect enough leaves to light the next lantern. There's something on each.";
    static readonly Lkey Step3 = "A ticket opens the golden side, even on lanterns that are lit already.";
    static readonly Lkey Last = "And this is waiting at the last one:";

    readonly Image _mainAwardImage = new() { KeepsAspect = true, TakesPointers = false };

    public SeasonPassTipScreen()
    {
        var popup = new Popup("", 1240, 640) { Closing = Close };
        popup.Board.Localized(Header);
        (string Icon, Lkey Text)[] steps = [("seasonPoint", Step1), ("riverLantern", Step2), ("seasonTicket", Step3)];
        for (int i = 0; i < steps.Length; i++)
        {
            var text = Lettering.Sentence("", 32).Localized(steps[i].Text);
            text.Align = new(0, .5f);
            popup.Content.Add(Icons.Image(steps[i].Icon, 140).Around(110, 138 + i * StepHeight), text.At(204, 64 + i * StepHeight, 500, 148));
        }
        popup.Content.Add(new ShapeImage { Shape = new PlateShape(Palette.Butter, 34), TakesPointers = false }.At(746, 68, 420, 490),
            Lettering.Plain("", 30).Localized(Last).Centred().Around(956, 124, 380, 84), _mainAwardImage.Around(956, 360, 360, 360));
        Children = [popup];
    }

    public async Task Setup()
    {
        if (SeasonPass.InstanceReadonly.progress is { data.mainAwardSprite: var picture } && !picture.IsNull())
            _mainAwardImage.Show(await App.Assets.LoadAsync<Sprite>(picture.guid));
    }
}
