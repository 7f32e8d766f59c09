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
    readonly LogbookMessage _message;
    ActiveExpedition? _expedition;

    /// <summary>The new quest that the button announces, or null. After the player has started it, it stays here until its message ends.</summary>
    ENodeQuestBehaviour? _announced;

    /// <summary>The <see cref="ExpeditionSystem.QuestUpdateCount"/> at the last update. It has risen since then if a quest has progressed.</summary>
    int _seenProgress;

    /// <summary>Whether an award was waiting in the logbook at the last update.</summary>
    bool _hadPresent;

    CharacterData? _shownPerson;

    public ExpeditionQuestButton()
    {
        Rect.Size = new(144, 200);
        _timer = new(44, _time);
        _message = new() { Ended = ForgetStartedQuest };
        With = [new TouchArea(), new Button { Clicked = () => Click().Forget() }];
        Children =
        [
            _face.On(Anchor.Top, y: 76),
            _timer.On(Anchor.Bottom, y: 28),
            _notifyMark.On(Anchor.TopRight, 18, 28),
            _message.On(Anchor.TopRight, -22, 76)
        ];
    }

    bool HasQuestNews => _expedition is { Data: var data } && ExpeditionSystem.GetAllNotifiedQuests(data).Any();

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
        _announced = quests.FirstOrDefault(active => !active.Viewed) ?? _announced;
        ShowFace(_announced ?? quests.LastOrDefault());
        bool hasPresent = _expedition?.Event?.Progress is { HasAvailableStageAwards: true };
        _notifyMark.SetActive(NotifyMark.Type.Exclamation, hasPresent || _announced != null || HasQuestNews);
        Announce(hasPresent);
        _hadPresent = hasPresent;
        _seenProgress = ExpeditionSystem.QuestUpdateCount;
    }

    /// <summary>Announces the most important news since the last update. Without news, a message that is visible stays until its time is over.</summary>
    void Announce(bool hasPresent)
    {
        if (_announced != null)
            // Each update shows the message again, until the player has started the quest.
            _message.ShowNotification(NewTask);
        else if (hasPresent && !_hadPresent)
            // If all quests are completed, the message stays visible, because the player has no other reason to open the logbook.
            _message.ShowNotification(Present, stays: _expedition!.Event!.IsDone);
        else if (_hadPresent && !hasPresent)
            // The player has taken the present, so the message about it is out of date.
            _message.Hide();
        else if (_seenProgress < ExpeditionSystem.QuestUpdateCount)
            _message.ShowNotification(TaskProgress);
    }

    void ForgetStartedQuest()
    {
        if (_announced is { Viewed: true })
            _announced = null;
    }

    /// <summary>Shows the portrait of the character who has given a quest, or of the avatar if there is no quest.</summary>
    void ShowFace(ENodeQuestBehaviour? quest)
    {
        if ((quest?.Node.character ?? _expedition?.Data.avatarCharacter) is not { } person || person == _shownPerson)
            return;
        _shownPerson = person;
        _face.Refill(new Portrait(App.Assets.Get<Sprite>(person.icon.guid), Tone.Honey.Light, 70) { Rect = { Anchor = Anchor.Center } });
    }

    /// <summary>Shows what the button announces: a quest that starts or is completed, or the page of the logbook with news.</summary>
    async Task Click()
    {
        if (_expedition is not { } expedition)
            return;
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

    void ForgetNews(ActiveExpedition expedition)
    {
        ExpeditionSystem.ResetQuestUpdateCount(expedition.Data);
        _message.Hide();
        _notifyMark.SetActive(NotifyMark.Type.Exclamation, false);
        _announced = null;
        // A waiting present isn't announced again, so _hadPresent stays.
        _seenProgress = 0;
    }
}
