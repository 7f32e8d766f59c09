using Corvane.Gui.Shell;
using Corvane.Network;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Gui.Story;

/// <summary>Prepares the screen and the town for a scenario: shows black bars and a skip button, hides the counters, and dims the light.</summary>
public sealed class Letterbox : ObjectStateController<MainScreen>
{
    public const float BarHeight = 108;

    const float CloseIn = .3f, Nightfall = .9f;

    static readonly Lkey SkipText = "Skip";

    readonly Label _scenarioText = Lettering.Plain("", 24, Palette.White.Fade(.5f));
    readonly EveningLight _evening = new();
    Canvas? _bars;

    public Letterbox()
    {
        SkipButton = new BlockButton(Tone.Milk, radius: 22)
        {
            Glyph = "speedUp",
            FontSize = 30,
            Clicked = Scenario.Skip
        }.Localized(SkipText);
        this.In(Anchor.Fill);
        With = [_evening];
        Object.Active = false;
        Children = [_scenarioText.In(Anchor.TopLeft, new(32, 36, 0, 0)), SkipButton.Sized(240, 72).In(Anchor.TopRight, new(0, 18, 32, 0))];
    }

    public BlockButton SkipButton { get; }

    /// <summary>The name of the scenario's record, which is shown only to developers. The developer panel "Scenes" lists the scenarios by name.</summary>
    public string ScenarioName { set => _scenarioText.Text = AppInformation.IsForDevelopers ? value : ""; }

    public override void Activate(MainScreen? parent)
    {
        parent?.SetVisible(false);
        Object.Active = true;
        // The bars are drawn behind the dialogue.
        _bars = KitCanvas.Create();
        _bars.SortingOrder = CanvasOrder.World;
        _bars.Object.Name = "Letterbox";
        foreach (var (anchor, side) in (ReadOnlySpan<(Anchor, int)>)[(Anchor.FillTop, 1), (Anchor.FillBottom, -1)])
        {
            var bar = new Image
            {
                Color = Color.Hex(0x1C120C),
                TakesPointers = false,
                Rect = { Anchor = anchor, Size = new(0, BarHeight), Shift = new(0, side * BarHeight) }
            };
            _bars.Object.AddChild(bar);
            bar.Animate(side * BarHeight, 0, CloseIn, y => bar.Rect.Shift = new(0, y), Ease.OutCubic).InRealTime();
        }
        WorldController.Instance?.CurrentScene?.Object.Scene?.Add(_bars);
        SoundConfig.C.scenarioBegin.PlayOnceInUI();
        _evening.FadeToDusk(Nightfall);
        SceneMusic.Get()?.PlayTheme();
    }

    public override void Deactivate()
    {
        // Behind the skip button is the button of the citizen card. It must not receive the second click of a double click.
        LateClicks.Catch(SkipButton);
        parent?.SetVisible(true);
        SoundConfig.C.scenarioEnd.PlayOnceInUI();
        _evening.FadeToDay(Nightfall);
        SceneMusic.Get()?.EndTheme();
        if (_bars.Alive() is { } bars)
            foreach (var bar in bars.Children)
            {
                float away = bar.Rect.AnchorMin.Y > 0 ? BarHeight : -BarHeight;
                bars.Animate(0, away, CloseIn, y => bar.Rect.Shift = new(0, y), Ease.InCubic).InRealTime().OnEnd(_ => bars.DestroyObject());
            }
        Object.Active = false;
    }
}
