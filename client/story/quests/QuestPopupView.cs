using Corvane.Shell;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Gui.Story;

/// <summary>A popup at the top of the main screen that announces a new quest for a few seconds. A click on it opens the journal.</summary>
public sealed class QuestPopupView : UIComponent, IUpdate
{
    /// <summary>How long the popup is visible, and how much of that time its disappearance takes, in seconds.</summary>
    const float ShowTime = 4, LeaveTime = .2f;

    static readonly Lkey New = "New!";

    static readonly PerRun<Queue<ClientQuestBehaviour>> Pending = new(() => new());

    readonly QuestGiverView _giver = new(78);
    readonly Label _title = Lettering.Plain("", 36).LeftAligned(25, spacing: 1);
    readonly ItemStackList _rewards = new(() => new ItemStackView(50)) { container = new Row { Gap = 24, Align = new(0, .5f) } };
    readonly QuestPicture _picture = new() { Object = { Angles = new(0, 0, 6) } };
    readonly Panel _note;
    bool _isShowed;
    float _seconds;

    public QuestPopupView()
    {
        var flag = new Panel
        {
            With =
            [
                new ShapeImage { Shape = new BlockShape(Tone.Berry, 16, 5) },
                new Row { Padding = new(20, 6, 20, 10), FitsWidth = true, FitsHeight = true }
            ],
            Rect = { Anchor = Anchor.TopLeft with { Pivot = new(0, .5f) }, Position = new(122, 6) },
            Object = { Angles = new(0, 0, 3) },
            Children = [Lettering.Outlined("", 28, Tone.Berry.Ink).Localized(New)],
        };
        _note = new Panel
        {
            With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 28, 8) }, new Button { Clicked = OnTap }],
            Object = { Active = false },
            Children =
            [
                _giver.On(Anchor.Left, 26, 2),
                _title.Sized(424, 56).In(Anchor.TopLeft, new(128, 20, 0, 0)),
                _rewards.container.Sized(360, 50).In(Anchor.BottomLeft, new(126, 0, 0, 26)),
                _picture.Sized(148, 148).In(Anchor.Right, new(0, 0, 16, 8)),
                flag
            ],
        };
        Rect.Anchor = Anchor.Top;
        Rect.Size = new(720, 158);
        Children = [_note.In(Anchor.Fill)];
        Instance = this;
    }

    public static QuestPopupView? Instance { get => field.Alive(); private set; }

    /// <summary>The quest that the popup announces now, or null if the popup is hidden.</summary>
    public ClientQuestBehaviour? Quest { get; private set; }

    /// <summary>Announces a new quest, as soon as no other screen is open and no tutorial is running.</summary>
    public static void ShowQuest(ClientQuestBehaviour quest)
    {
        if (!quest.IsUnseen || Pending.Value.Contains(quest))
            return;
        Pending.Value.Enqueue(quest);
        if (Instance is { } view)
            VornSchedule.Instance.ScheduleNextFrame(view.ShowNext);
    }

    public void HideImmidiatly()
    {
        _isShowed = false;
        Quest = null;
        _note.Object.Active = false;
    }

    public void Update()
    {
        if (!_isShowed)
            return;
        _seconds += App.Clock.RealDelta;
        // The popup stays while the pointer is over it: otherwise a click could hit what is behind the popup.
        if (_note.Rect.ContainsScreen(App.Input.Mouse))
            _seconds = MathF.Min(_seconds, ShowTime - LeaveTime);
        if (_seconds < ShowTime)
        {
            Swing();
            return;
        }
        HideImmidiatly();
        ShowNext();
    }

    protected override void OnEnable()
    {
        OwnWhileEnabled(EventManager.Instance.AddHandler<AutoScreenSystem.Complete>(_ => ShowNext()));
        OwnWhileEnabled(EventManager.Instance.AddHandler<Initialization.Complete>(_ => ShowNext()));
        OwnWhileEnabled(App.Window.Resized.Follow(Arrange));
        Arrange();
    }

    /// <summary>Positions this view below the counters of the main screen, which take two rows in narrow windows.</summary>
    void Arrange() => Rect.Position = new(20, Shell.MainScreen.IsNarrow ? -228 : -146);

    /// <summary>Announces the newest of the waiting quests and discards the others. Does nothing while the player is busy.</summary>
    void ShowNext()
    {
        if (IsDestroyed || _isShowed || !Object.IsLive || Profile.current == null || !Stories.InstanceReadonly.IsUnlocked || AutoScreenSystem.InProgress
            || TutorialSystem.active || !AutoScreenSystem.IsMainScreen || WorldController.Instance is not { IsAtHome: true })
            return;
        ClientQuestBehaviour? last = null;
        while (Pending.Value.TryDequeue(out var quest))
            if (quest is { IsDisposed: false, running: true, CanComplete: false, IsUnseen: true })
                last = quest;
        if (last != null)
            Play(last);
    }

    void Play(ClientQuestBehaviour quest)
    {
        _isShowed = true;
        Quest = quest;
        _seconds = 0;
        _giver.Show(QuestGiverView.GetGiver(quest.data));
        _title.Localized(quest.data.caption);
        _rewards.SetData(quest.data.GetAllAwards(quest.progress).WithoutUselessExperience());
        _picture.Show(quest.data, quest.progress);
        _note.Object.Active = true;
        SoundConfig.C.storiesNotification.PlayOnceInUI();
        Swing();
    }

    /// <summary>Animates the popup: it drops in from above, swings, stops slightly tilted, and shrinks at the end.</summary>
    void Swing()
    {
        float drop = MathF.Min(_seconds / .3f, 1), left = MathF.Min((ShowTime - _seconds) / LeaveTime, 1);
        _note.Rect.Shift = new(0, 60 * (1 - drop) * (1 - drop) + 60 * (1 - left));
        _note.Object.Angles = new(0, 0, -1.2f + 3 * MathF.Exp(-3 * _seconds) * MathF.Sin(_seconds * 9));
        _note.Object.Scale = new(MathF.Max(.01f, MathF.Min(drop * 1.5f, 1) * left));
    }

    static void OnTap() => ScreenController.Screen<StoryScreen>().Show().Forget();
}
