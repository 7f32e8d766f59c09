using Corvane.Games;
using Corvane.Tutorials;
using Corvane.World;
using static Corvane.SoundConfig.Mixer;

namespace Corvane.Gui.Games;

/// <summary>The screen on which the player flies a river race. The <see cref="AirPlaneMiniGame"/> contains the race itself.</summary>
/// <remarks>
/// This part of the class loads the race, and unloads it when the screen closes. The part Phases handles the steering, and starts, pauses and continues the
/// race. The part Ending handles crashes, the finish and the close button. Two more parts are for tutorials and developers.
/// </remarks>
public sealed partial class PlaneMiniGameScreen : UIScreen, IScreenSetup<PlaneMiniGameScreen.StartRaceData>, IBackButtonCustomHandler, IUpdate
{
    readonly RaceHud _hud;

    /// <summary>The signs on the river bank.</summary>
    readonly RaceFlags _flags = new();

    StartRaceData _startData = null!;

    /// <summary>The river. It exists from the start of the loading until the screen closes.</summary>
    Scene? _scene;

    /// <summary>The current race. Null until it is loaded, and after the screen has closed.</summary>
    AirPlaneMiniGame? _game;

    public PlaneMiniGameScreen()
    {
        Steering = new() { Pressed = OnPress, Pulled = OnPull };
        _hud = new(effects: this, close: () => CancelRace().Forget());
        Children = [Steering, _flags, _hud, _cellMark, _planeMark];
        // Clicks steer the plane.
        clickDelay.Enabled = false;
        Own(UnloadRace);
        FollowWhileEnabled(() => App.Window.PlayerLeft.Follow(Hold));
    }

    public sealed record StartRaceData(Promotions.StartMinigameResponse ServerResponse, PlaneEventPromoBehaviour EventBehaviour);

    public override ScreenControlMode screenControlMode => ScreenControlMode.Full;

    public AirPlaneMiniGame Game => _game ?? throw new InvalidOperationException("No race is loaded.");

    public RaceSteering Steering { get; }
    public RoundButton CloseButton => _hud.CloseButton;

    public async Task Setup(StartRaceData data)
    {
        _startData = data;
        // With cheats, developers can start another race during a race.
        UnloadRace();
        _game = await LoadRace(data);
        ShowProgress();
        _phase = Phase.ShowsHint;
        _game.TrackStart();
    }

    public bool HandleBackClick()
    {
        CancelRace().Forget();
        return true;
    }

    protected internal override async Task OnOpen()
    {
        // The farm is silent during the race.
        SoundWorldComponent.Get()?.SetActiveMixer(MixerType.MiniGame);
        await base.OnOpen();
        if (_game == null)
        {
            // The setup has failed. Without a race, the player couldn't leave the screen.
            Close();
            return;
        }
        _game.RaceData.performanceData.TrackStartMemory();
        ShowHints().Forget();
    }

    protected override void OnPlaySound(SoundEvent sound)
    {
        base.OnPlaySound(sound);
        if (sound != SoundEvent.OnOpen)
            return;
        SoundConfig.C.planeMiniGameEngine.PlayWhileInMiniGame(() => opened);
        SoundConfig.C.planeMiniGameMusic.PlayWhileInMiniGame(() => opened, isMusic: true);
    }

    protected internal override async Task OnClose()
    {
        SoundWorldComponent.Get()?.SetActiveMixer(MixerType.Default);
        await base.OnClose();
        UnloadRace();
    }

    /// <summary>Creates the river and the race on it. The race is paused, and everything that it needs has been drawn once, so that it won't stutter.</summary>
    async Task<AirPlaneMiniGame> LoadRace(StartRaceData data)
    {
        _scene = App.Scenes.Create("Race");
        var course = _scene.Add(new RaceCourse());
        var sounds = await RaceSounds.Load();
        await Task.WhenAll(course.Landscape.Build(), AirPlaneMiniGame.Load());
        var game = CreateGame(data, course, sounds);
        await Task.WhenAll(game.Prepare(), _hud.Reset(sounds, game.RaceData.lastWon), _flags.Reset());
        // The race doesn't wait for the guests, because they stand at the finish.
        course.Guests.Load().Forget();
        return game;
    }

    AirPlaneMiniGame CreateGame(StartRaceData data, RaceCourse course, RaceSounds sounds) => new(data.EventBehaviour, data.ServerResponse, course, sounds)
    {
        Crashed = () => _phase = Phase.Interrupted,
        CrashShown = () => OnFail().Forget(),
        FinishReached = () => OnLineEnd().Forget(),
        Collected = cell => _hud.UpdateCounters(Game, cell),
        CellNear = view => PlaneMiniGameTutorial.StartCell(this, view),
    };

    void UnloadRace()
    {
        _game = null;
        Utils.Take(ref _scene)?.UnloadAsync().Forget();
    }

    void ShowProgress()
    {
        _hud.ProgressBar.Show(Game.RaceProgress);
        _flags.Move(Game);
    }
}
