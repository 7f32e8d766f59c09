using Corvane.Games;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Services;
using Corvane.Story;
using Corvane.Tutorials;
using Corvane.World;
using static Corvane.SoundConfig.Mixer;

namespace Corvane.Gui.Games;

/// <summary>The screen on which the player flies a river race. The <see cref="AirPlaneMiniGame"/> contains the race itself.</summary>
/// <remarks>This part of the class starts and advances the race. Other parts contain crashes and the finish, and what the tutorials need.</remarks>
public sealed partial class PlaneMiniGameScreen : UIScreen, IScreenSetup<PlaneMiniGameScreen.StartRaceData>, IBackButtonCustomHandler, IUpdate
{
    static readonly Lkey SwipeToContinue = ("UI.PlaneMiniGameScreen.SwipeForStart", "Click to start"),
        SwipeToContinueAds = ("UI.Swipe.Monetization", "Click to fly on");

    /// <summary>How long the hint about double points is shown, in seconds.</summary>
    const float x2HintDelay = 1.6f;

    readonly GameEventScoreCount _scoreCounter;
    readonly RaceProgressBar _progressBar = new() { Rect = { Anchor = Anchor.Bottom, Position = new(0, 48) } };
    readonly RaceFlags _flags = new();
    readonly BoosterView[] _boosters;
    readonly Badge _x2Icon = new("", Tone.Honey, 38), _x2TextBox = new("", Tone.Honey, 130);

    /// <summary>The counters, the progress bar and the close button. They disappear at the finish.</summary>
    readonly Panel _hud = new() { Rect = { Anchor = Anchor.Fill, Margins = 0 } };

    readonly Panel _helpTextArea;
    readonly Label _helpText = Lettering.Outlined("", 76);
    StartRaceData _race = null!;
    Scene? _scene;

    /// <summary>The current race. Null before it is loaded, and after the screen has closed.</summary>
    AirPlaneMiniGame? _game;
    Phase _phase;

    public PlaneMiniGameScreen()
    {
        Steering = new() { Pressed = OnPress, Pulled = OnPull };
        CloseButton = RoundButton.Close(() => CancelRace().Forget());
        _boosters = [new(this), new(this), new(this)];
        _scoreCounter = new(this);
        _scoreCounter.Add(_x2Icon.Localized(GlobalKeys.XValueMerged[2]).On(Anchor.TopLeft, 262, 16));
        _helpTextArea = new() { With = [new Row { Gap = 20, Align = new(.5f) }], Rect = { Size = new(1200, 140) }, Children = [_helpText] };
        _hud.Add(
            new Shade(),
            _progressBar,
            new Row { Gap = 22, Children = [.. _boosters] }.Sized(480, 124).In(Anchor.BottomLeft, new(42, 0, 0, 38)),
            _scoreCounter.In(Anchor.TopLeft, new(32, 24, 0, 0)),
            CloseButton.In(Anchor.TopRight, new(0, 26, 22, 0)));
        Children =
        [
            Steering,
            _flags,
            _hud,
            _helpTextArea,
            _x2TextBox.Localized(GlobalKeys.XValueMerged[2]).On(Anchor.Center, 260),
            _mark,
            _planeMark
        ];
    }

    /// <remarks>A race goes through the first three phases. If it is paused or interrupted, it continues from the second or third one.</remarks>
    enum Phase
    {
        /// <summary>The hint about double points is shown before the race. A press ends it.</summary>
        ShowsHint,

        /// <summary>The next press starts or continues the race.</summary>
        WaitsForPress,
        Flies,

        /// <summary>A tutorial has paused the race, and reacts to the steering instead of the plane.</summary>
        Tutorial,

        /// <summary>The race is interrupted or over: after a crash, at the finish or behind a popup.</summary>
        Interrupted,
    }

    public sealed record StartRaceData(Promotions.StartMinigameResponse ServerResponse, PlaneEventPromoBehaviour EventBehaviour);

    public override ScreenControlMode screenControlMode => ScreenControlMode.Full;

    public AirPlaneMiniGame Game => _game!;

    public RaceSteering Steering { get; }

    public RoundButton CloseButton { get; }

    public string Score => _scoreCounter.Text;

    /// <summary>Whether the plane is flying, or will go on by itself after a tutorial.</summary>
    public bool IsFlying => _phase is Phase.Flies or Phase.Tutorial;

    public bool IsWaiting => _phase == Phase.WaitsForPress;

    public async Task Setup(StartRaceData data)
    {
        _race = data;
        Release();
        _scene = App.Scenes.Create("Race");
        var course = _scene.Add(new RaceCourse());
        var sounds = await RaceSounds.Load();
        await Task.WhenAll(course.Build(), AirPlaneMiniGame.Load());
        var game = new AirPlaneMiniGame(data.EventBehaviour, data.ServerResponse, course, sounds)
        {
            Failed = () => OnFail().Forget(),
            FinishReached = () => OnLineEnd().Forget(),
            Collected = UpdateCounters,
            CellNear = view => PlaneMiniGameTutorial.StartCell(this, view),
        };
        await Task.WhenAll([game.Prepare(), _scoreCounter.Reset(sounds.GetScore), _flags.Reset(), .. _boosters.Select(booster => booster.Prepare())]);
        _game = game;
        course.Guests.Load().Forget();
        _x2Icon.Object.Active = data.ServerResponse.LastGameWon;
        ShowProgress();
        _hud.Object.Active = true;
        _helpTextArea.Object.Active = _x2TextBox.Object.Active = false;
        _phase = Phase.ShowsHint;
        TrackStart(data);
    }

    public void Update()
    {
        if (_game is not { } game)
            return;
        // The player can't steer while a message box is open, so the race is paused.
        if (MobileNative.IsAsking)
            Hold();
        else if (active && !Locked)
            Steering.ReadKeys();
        ShowReadout(game);
        if (_phase != Phase.Tutorial)
            game.RaceData.performanceData.MeasurePerformance(App.Clock.RealDelta);
        if (_phase != Phase.Flies)
            return;
        Steering.ChangeLane(game);
        game.OnUpdate(App.Clock.Delta);
        // The update can pause the race because of a crash. If it has started a tutorial, the phase has already changed.
        if (game.IsPause && _phase == Phase.Flies)
            _phase = Phase.Interrupted;
        ShowProgress();
    }

    public bool HandleBackClick()
    {
        CancelRace().Forget();
        return true;
    }

    protected internal override async Task OnOpen()
    {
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

    protected override bool AcceptsClicksAtOnce => true;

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
        Release();
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        OwnWhileEnabled(App.Window.PlayerLeft.Follow(Hold));
    }

    protected override void OnDestroy()
    {
        Release();
        base.OnDestroy();
    }

    static void TrackStart(StartRaceData data)
    {
        var (race, promo) = (data.ServerResponse, data.EventBehaviour);
        AnalyticsEvent.PlaneMiniGamePlayStart(new()
        {
            Amount = race.LastGameWon ? 2 : 1,
            EventId = promo.Data.itemId,
            LevelIndex = race.CurrentLevelIndex,
            LevelSeed = race.Seed,
            Step = race.PlayerStage,
            Details = promo.Progress!.AnalyticsGuidJson,
        }).ClientTrack();
    }

    /// <summary>Unloads the scene with the river.</summary>
    void Release()
    {
        _game = null;
        _scene?.UnloadAsync().Forget();
        _scene = null;
    }

    /// <summary>Asks the player to start the race. If the previous race was won, first shows the hint that this one gives double points.</summary>
    async Task ShowHints()
    {
        var game = _game;
        if (_race.ServerResponse.LastGameWon)
        {
            _x2TextBox.Object.Active = true;
            _x2TextBox.Object.Scale = new(.4f);
            _x2TextBox.Object.ScaleTo(1, .35f, Ease.OutBack);
            double end = App.Clock.Now + x2HintDelay;
            while (_phase == Phase.ShowsHint && App.Clock.Now < end)
                await 0f;
        }
        // During the wait, the player may have left this race.
        if (_game != game || _phase == Phase.Interrupted)
            return;
        AskToBegin(SwipeToContinue);
        PlaneMiniGameTutorial.StartControl(this).Forget();
        // If that has started a tutorial, its character gives the same instruction as the text.
        _helpTextArea.Object.Active = !TutorialSystem.active;
    }

    /// <summary>Asks the player to start or continue the race with a press.</summary>
    void AskToBegin(Lkey words)
    {
        _x2TextBox.Object.Active = false;
        _helpText.Localized(words);
        // The text must not cover the lane of the plane.
        _helpTextArea.Rect.Position = new(0, _game!.Plane.CoursePosition.Y > 100 ? 0 : 202);
        // During a tutorial, a character gives the same instruction, so the text is hidden.
        _helpTextArea.Object.Active = !TutorialSystem.active;
        _helpTextArea.Pulse();
        _phase = Phase.WaitsForPress;
        Steering.Remember(0);
    }

    void Begin()
    {
        _helpTextArea.Object.Active = false;
        _phase = Phase.Flies;
        _game!.Continue();
    }

    /// <summary>Pauses the race until the player presses again. Called when the player leaves the window, and while a message box is open.</summary>
    void Hold()
    {
        if (_phase != Phase.Flies)
            return;
        _game!.Pause();
        AskToBegin(SwipeToContinueAds);
    }

    /// <summary>Ends the hint, or starts or continues the race, if one of them waits for a press.</summary>
    /// <returns>Whether the player can steer with this press. The press that starts the race doesn't steer.</returns>
    bool OnPress()
    {
        if (_phase is Phase.Flies or Phase.Tutorial)
            return true;
        if (_phase == Phase.ShowsHint)
            _phase = Phase.WaitsForPress;
        else if (_phase == Phase.WaitsForPress)
            Begin();
        return false;
    }

    /// <summary>Steers. If the race isn't running, an arrow key starts it, as a press does.</summary>
    /// <param name="step">-1 is one lane up, 1 is one lane down.</param>
    void OnPull(int step)
    {
        bool canSteer = OnPress();
        if (_phase == Phase.Tutorial)
            // The tutorial waits for this value, in which up is positive.
            SwipeDir = -step;
        else if (canSteer)
            Steering.Remember(step);
    }

    void UpdateCounters(CellBehaviour collected)
    {
        var plane = _game!.Course.ToScreen(_game.Plane.CoursePosition);
        if (collected is not BoosterCellBehaviour booster)
        {
            _scoreCounter.UpdateCount(_game.RaceData.score, plane);
            return;
        }
        int index = Math.Min(_game.RaceData.boosters.IndexOf(booster), _boosters.Length - 1);
        _boosters[index].SetData(booster, _game.Sounds, plane);
    }

    void ShowProgress()
    {
        _progressBar.Show(_game!.RaceProgress);
        _flags.Move(_game);
    }
}
