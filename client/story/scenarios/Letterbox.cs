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

    /// <summary>The frame to which both black bars are attached. It is larger than the screen while they are outside.</summary>
    Panel? _bars;

    public Letterbox()
    {
        SkipButton = new BlockButton(Tone.Milk, radius: 22) { Glyph = "speedUp", FontSize = 30, Clicked = Scenario.Skip }.Localized(SkipText);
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
        ShowBars();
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
            Slide(bars, 0, BarHeight, Ease.InCubic).OnEnd(_ => bars.Object.GetAbove<Canvas>().DestroyObject());
        Object.Active = false;
    }

    /// <summary>Moves black bars into the screen, behind the dialogue. They belong to the world's scene, so they disappear if the map changes.</summary>
    void ShowBars()
    {
        var canvas = KitCanvas.Create(CanvasOrder.World);
        canvas.Object.Name = "Letterbox";
        _bars = new Panel { Children = [CreateBar().In(Anchor.FillTop), CreateBar().In(Anchor.FillBottom)] };
        canvas.Add(_bars.In(Anchor.Fill, -BarHeight));
        WorldController.Instance?.CurrentScene?.Object.Scene?.Add(canvas);
        Slide(_bars, BarHeight, 0, Ease.OutCubic);
    }

    static Image CreateBar() => new Image { Color = Color.Hex(0x1C120C), TakesPointers = false }.Sized(height: BarHeight);

    static Tween Slide(Panel bars, float from, float to, Ease ease) =>
        bars.Animate(from, to, CloseIn, outside => bars.Rect.Margins = -outside, ease).InRealTime();
}
