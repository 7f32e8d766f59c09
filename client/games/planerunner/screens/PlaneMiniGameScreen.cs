using Corvane.Games;
using Corvane.Services;
using Corvane.Tutorials;
using Corvane.World;
using static Corvane.SoundConfig.Mixer;

namespace Corvane.Gui.Games;

/// <summary>The screen on which the player flies a river race. The <see cref="AirPlaneMiniGame"/> contains the race itself.</summary>
/// <remarks>This part of the class sets up the race. Other parts advance it through its phases, end it, and contain what tutorials need.</remarks>
public sealed partial class PlaneMiniGameScreen : UIScreen, IScreenSetup<PlaneMiniGameScreen.StartRaceData>, IBackButtonCustomHandler, IUpdate
{
    readonly GameEventScoreCount _scoreCounter;
    readonly RaceProgressBar _progressBar = new() { Rect = { Anchor = Anchor.Bottom, Position = new(0, 48) } };
    readonly RaceFlags _flags = new();
    readonly BoosterView[] _boosters;

    /// <summary>The mark beside the counter while a race brings double points, and the large one that announces this before the race.</summary>
    readonly Badge _x2Icon = new("", Tone.Honey, 38), _x2TextBox = new("", Tone.Honey, 130);

    /// <summary>The counters, the progress bar and the close button. They disappear at the finish.</summary>
    readonly Panel _hud = new() { Rect = { Anchor = Anchor.Fill, Margins = 0 } };

    /// <summary>The instruction to start or continue the race, while the race waits for that.</summary>
    readonly Panel _helpTextArea;
    readonly Label _helpText = Lettering.Outlined("", 76);
    StartRaceData _race = null!;
    Scene? _scene;

    /// <summary>The current race. Null before it is loaded, and after the screen has closed.</summary>
    AirPlaneMiniGame? _game;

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
        _x2TextBox.Localized(GlobalKeys.XValueMerged[2]).On(Anchor.Center, 260);
        // The marks are invisible. Tutorials point at them.
        Children = [Steering, _flags, _hud, _helpTextArea, _x2TextBox, _cellMark, _planeMark];
        Own(Release);
        FollowWhileEnabled(() => App.Window.PlayerLeft.Follow(Hold));
    }

    public sealed record StartRaceData(Promotions.StartMinigameResponse ServerResponse, PlaneEventPromoBehaviour EventBehaviour);

    public override ScreenControlMode screenControlMode => ScreenControlMode.Full;

    public AirPlaneMiniGame Game => _game!;

    public RaceSteering Steering { get; }

    public RoundButton CloseButton { get; }

    public string Score => _scoreCounter.Text;

    public async Task Setup(StartRaceData data)
    {
        _race = data;
        Release();
        _game = await LoadRace(data);
        _x2Icon.Object.Active = data.ServerResponse.LastGameWon;
        ShowProgress();
        _hud.Object.Active = true;
        _helpTextArea.Object.Active = _x2TextBox.Object.Active = false;
        _phase = Phase.ShowsHint;
        TrackStart(data);
    }

    async Task<AirPlaneMiniGame> LoadRace(StartRaceData data)
    {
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
        course.Guests.Load().Forget();
        return game;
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

    void Release()
    {
        _game = null;
        Utils.Take(ref _scene)?.UnloadAsync().Forget();
    }

    void UpdateCounters(CellBehaviour collected)
    {
        var plane = _game!.Course.ToScreen(_game.Plane.CoursePosition);
        if (collected is not BoosterCellBehaviour booster)
        {
            _scoreCounter.UpdateCount(_game.RaceData.score, plane);
            return;
        }
        // With more kinds of boosters than views, the last view shows the newest one.
        int index = Math.Min(_game.RaceData.boosters.IndexOf(booster), _boosters.Length - 1);
        _boosters[index].SetData(booster, _game.Sounds, plane);
    }

    void ShowProgress()
    {
        _progressBar.Show(_game!.RaceProgress);
        _flags.Move(_game);
    }
}
