using Corvane.Shell;
using Corvane.Story;
using Corvane.World;

namespace Corvane.Gui.Story;

/// <summary>Announces a new quest at the top of the main screen, as soon as the player isn't busy. A click on it opens the journal.</summary>
public sealed class QuestPopupView : UIComponent, IUpdate
{
    static readonly Lkey New = "New!";

    /// <summary>The quests to announce. Static, because the first ones can begin while the game is loading, before this view exists.</summary>
    static readonly PerRun<List<ClientQuestBehaviour>> Pending = new(() => []);

    readonly NewQuestCard _card = new(New, OnTap);

    public QuestPopupView()
    {
        this.Sized(720, 158).In(Anchor.Top);
        Children = [_card.In(Anchor.Fill)];
        _card.Object.Active = false;
        Instance = this;
    }

    public static QuestPopupView? Instance { get => field.Alive(); private set; }

    /// <summary>The quest that the popup announces now, or null if the popup is hidden.</summary>
    public ClientQuestBehaviour? Quest { get; private set; }

    /// <summary>Whether the player has unlocked the journal, is at home, and no screen or tutorial is open or about to open.</summary>
    static bool IsPlayerFree => Profile.current != null && Stories.InstanceReadonly.IsUnlocked
        && AutoScreenSystem.IsMainScreen && !AutoScreenSystem.InProgress && !TutorialSystem.active && WorldController.Instance is { IsAtHome: true };

    /// <summary>Announces a new quest as soon as the player isn't busy. Ignores it if it is complete, or if the journal hides it or has shown it.</summary>
    public static void ShowQuest(ClientQuestBehaviour quest)
    {
        if (quest is not { CanComplete: false, ShowInTodoList: true, IsUnseen: true } || Pending.Value.Contains(quest))
            return;
        Pending.Value.Add(quest);
        // Wait for the next frame, because several quests can begin at once, and only the last one is announced.
        if (Instance is { } view)
            VornSchedule.Instance.ScheduleNextFrame(view.ShowNext);
    }

    /// <summary>Hides the popup without animation. Called when the journal opens or a scenario begins.</summary>
    public void HideImmidiatly()
    {
        Quest = null;
        _card.Object.Active = false;
    }

    public void Update()
    {
        if (Quest == null)
            return;
        _card.Motion.Advance(App.Clock.RealDelta);
        if (!_card.Motion.IsOver)
            return;
        HideImmidiatly();
        ShowNext();
    }

    protected override void OnEnable()
    {
        // These events tell that the player may no longer be busy.
        OwnWhileEnabled(EventManager.Instance.AddHandler<AutoScreenSystem.Complete>(_ => ShowNext()));
        OwnWhileEnabled(EventManager.Instance.AddHandler<Initialization.Complete>(_ => ShowNext()));
        OwnWhileEnabled(App.Window.Resized.Follow(Arrange));
        Arrange();
    }

    /// <summary>Positions the popup below the counters of the main screen, which take two rows in narrow windows.</summary>
    void Arrange() => Rect.Position = new(20, -Shell.MainScreen.CountersHeight - 38);

    /// <summary>Announces the newest of the waiting quests and discards the others. Does nothing while the player is busy.</summary>
    void ShowNext()
    {
        if (!IsRunning || Quest != null || !IsPlayerFree)
            return;
        // In the meantime, quests may have ended, or the player may have seen them in the journal.
        var newest = Pending.Value.LastOrDefault(quest => quest is { IsDisposed: false, CanComplete: false, IsUnseen: true });
        Pending.Value.Clear();
        if (newest != null)
            Play(newest);
    }

    void Play(ClientQuestBehaviour quest)
    {
        Quest = quest;
        _card.Fill(quest);
        _card.Object.Active = true;
        _card.Motion.Begin();
        SoundConfig.C.storiesNotification.PlayOnceInUI();
    }

    static void OnTap() => ScreenController.Screen<StoryScreen>().Show().Forget();
}
