using Corvane.Games;
using Corvane.Gui.Shell;

namespace Corvane.Gui.Games;

/// <summary>The button that opens the logbook of an expedition. Messages beside it announce new quests, progress and awards.</summary>
public sealed class ExpeditionQuestButton : UIComponent, IDropTarget
{
    static readonly Lkey NewTask = "A new page in the logbook", TaskProgress = "One step further", Present = "There's a present in the logbook";

    readonly Panel _face = new();
    readonly TimeLabel _time = new("", Palette.Cocoa, 26);
    readonly Pill _timer;
    readonly NotifyMark _notifyMark = new();
    readonly LogbookMessage _message = new();

    /// <summary>The expedition whose map the player is on, or null if it has ended.</summary>
    ActiveExpedition? _expedition;

    CharacterData? _shownPerson;

    /// <summary>The quest that is being announced as new, or null. When the player has started it, it stays here until its message has ended.</summary>
    ENodeQuestBehaviour? _newQuest;

    /// <summary>What <see cref="Announce"/> found last time: whether an award was waiting, and the <see cref="ExpeditionSystem.QuestUpdateCount"/>.</summary>
    (bool HasPresent, int QuestUpdates) _lastFound;

    public ExpeditionQuestButton()
    {
        Rect.Size = new(144, 200);
        _timer = new(44, _time);
        With = [new TouchArea(), new Button { Clicked = () => Click().Forget() }];
        Children =
        [
            _face.On(Anchor.Top, y: 76),
            _timer.On(Anchor.Bottom, y: 28),
            _notifyMark.On(Anchor.TopRight, 18, 28),
            _message.On(Anchor.TopRight, -22, 76)
        ];
    }

    public bool IsTarget(ItemStack stack) => stack.stackType == StackType.EventScore && GameData.As<ExpeditionEventData>(stack.itemId) != null;

    public void EndFly(ItemStack stack) => DropSystem.GetPunchTween(_face.Object);

    public Vector2 GetFlyDestination() => _face.Rect.ScreenAt(.5f, .5f);

    protected override void OnEnable()
    {
        _expedition = ExpeditionSystem.Here;
        _timer.Object.Active = _expedition?.Event?.TimeRange != null;
        if (_expedition?.Event?.TimeRange is { } range)
            _time.Localized(new LTimeLeft(range.end, isShort: true));
        var modules = new ClientProfile.ModulesSubscriber(UpdateNotifications).To<Expeditions>().To<ExpeditionScenes>().To<Promotions>().Subscribe();
        OwnWhileEnabled(modules.Dispose);
        OwnWhileEnabled(EventManager.Instance.AddHandler<ExpeditionSystem.QuestUpdateIncrement>(_ => UpdateNotifications()));
        UpdateNotifications();
    }

    void UpdateNotifications()
    {
        ENodeQuestBehaviour[] quests = [.. _expedition?.GetActiveNodes<ENodeQuestBehaviour>() ?? []];
        _newQuest = quests.FirstOrDefault(quest => !quest.Viewed) ?? _newQuest;
        ShowFace(_newQuest ?? quests.LastOrDefault());
        bool hasPresent = _expedition?.Event?.Progress is { HasAvailableStageAwards: true };
        bool hasUnreadQuests = _expedition != null && ExpeditionSystem.GetAllNotifiedQuests(_expedition.Data).Any();
        _notifyMark.SetActive(NotifyMark.Type.Exclamation, hasPresent || _newQuest != null || hasUnreadQuests);
        Announce(hasPresent);
    }

    /// <summary>Shows the portrait of the character who has given a quest, or of the avatar if there is no quest.</summary>
    void ShowFace(ENodeQuestBehaviour? quest)
    {
        if ((quest?.Node.character ?? _expedition?.Data.avatarCharacter) is not { } person || person == _shownPerson)
            return;
        _shownPerson = person;
        _face.Refill(new Portrait(App.Assets.Get<Sprite>(person.icon.guid), Tone.Honey.Light, 70) { Rect = { Anchor = Anchor.Center } });
    }

    /// <summary>Announces the most important news since the last call. Without news, a message that is visible stays until its time is over.</summary>
    void Announce(bool hasPresent)
    {
        var before = _lastFound;
        _lastFound = (hasPresent, ExpeditionSystem.QuestUpdateCount);
        if (_newQuest != null)
            AnnounceNewQuest().Forget();
        else if (hasPresent != before.HasPresent)
            AnnouncePresent(hasPresent);
        else if (_lastFound.QuestUpdates > before.QuestUpdates)
            _message.ShowNotification(TaskProgress).Forget();
    }

    /// <summary>Announces the new quest. The next update repeats this, unless the player has started the quest when the message ends.</summary>
    async Task AnnounceNewQuest()
    {
        await _message.ShowNotification(NewTask);
        if (_newQuest is { Viewed: true })
            _newQuest = null;
    }

    /// <summary>Announces a present, or hides the message about it when the player has taken the present.</summary>
    void AnnouncePresent(bool hasPresent)
    {
        if (!hasPresent)
            _message.Hide();
        else if (_expedition!.Event!.IsDone)
            // All quests are completed, so the player has no other reason to open the logbook.
            _message.ShowUntilHidden(Present);
        else
            _message.ShowNotification(Present).Forget();
    }

    /// <summary>Shows what the button announces: a quest that starts or is completed, or the page of the logbook with news.</summary>
    async Task Click()
    {
        if (_expedition is not { } expedition)
            return;
        // Must be read before it is forgotten.
        var news = ExpeditionSystem.FindNews(expedition);
        ForgetNews(expedition);
        if (ExpeditionSystem.CanShowAnyQuestAutoScreen(out var quest))
        {
            // Read now, because it changes when the quest starts. Some quests start without showing anything, so the logbook opens, too.
            bool showsSomething = quest.HasAutoScreen;
            await quest.ShowAutoScreen();
            if (showsSomething)
                return;
        }
        if (news != null)
            await ScreenController.Screen<ExpeditionQuestScreen>().Show(news);
        else
            await ScreenController.Screen<ExpeditionQuestScreen>().Show(expedition);
    }

    /// <summary>Marks all news as seen. An award that is still waiting isn't announced again.</summary>
    void ForgetNews(ActiveExpedition expedition)
    {
        ExpeditionSystem.ResetQuestUpdateCount(expedition.Data);
        _lastFound.QuestUpdates = ExpeditionSystem.QuestUpdateCount;
        _newQuest = null;
        _message.Hide();
        _notifyMark.SetActive(NotifyMark.Type.Exclamation, false);
    }
}
