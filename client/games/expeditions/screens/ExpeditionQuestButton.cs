using Corvane.Games;
using Corvane.Gui.Shell;

namespace Corvane.Gui.Games;

/// <summary>The button that opens the logbook of an expedition. It shows who has given the current quest, and announces news.</summary>
public sealed class ExpeditionQuestButton : UIComponent, IDropTarget
{
    internal static readonly Lkey NewTask = "A new page in the logbook", TaskProgress = "One step further", Present = "There's a present in the logbook";

    readonly Panel _face = new();
    readonly TimeLabel _time = new("", Palette.Cocoa, 26);
    readonly Pill _timer;
    readonly NotifyMark _notifyMark = new();
    readonly LogbookNews _news;
    CharacterData? _shownPerson;

    /// <summary>The expedition whose map the player is on, or null if it has ended. Only updated when the button appears.</summary>
    ActiveExpedition? _expedition;

    public ExpeditionQuestButton()
    {
        Rect.Size = new(144, 200);
        _timer = new(44, _time);
        var message = new LogbookMessage();
        _news = new(message);
        With = [new TouchArea(), new Button { Clicked = () => Click().Forget() }];
        Children =
        [
            _face.On(Anchor.Top, y: 76),
            _timer.On(Anchor.Bottom, y: 28),
            _notifyMark.On(Anchor.TopRight, 18, 28),
            message.On(Anchor.TopRight, -22, 76)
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
        var newQuest = _news.FindNewQuest(quests);
        ShowFace(newQuest ?? quests.LastOrDefault());
        var promo = _expedition?.Event;
        bool hasAward = promo is { Progress.HasAvailableStageAwards: true };
        bool hasUnreadQuests = _expedition != null && ExpeditionSystem.GetAllNotifiedQuests(_expedition.Data).Any();
        _notifyMark.SetActive(NotifyMark.Type.Exclamation, hasAward || newQuest != null || hasUnreadQuests);
        _news.Announce(newQuest, hasAward, isDone: promo is { IsDone: true });
    }

    /// <summary>Shows the portrait of the character who has given a quest, or of the avatar if there is no quest.</summary>
    void ShowFace(ENodeQuestBehaviour? quest)
    {
        if ((quest?.Node.character ?? _expedition?.Data.avatarCharacter) is not { } person || person == _shownPerson)
            return;
        _shownPerson = person;
        _face.Refill(new Portrait(App.Assets.Get<Sprite>(person.icon.guid), Tone.Honey.Light, 70).On(Anchor.Center));
    }

    /// <summary>Shows a quest that is ready to start or to be completed. Otherwise, opens the logbook, if possible at the page with news.</summary>
    async Task Click()
    {
        if (_expedition is not { } expedition)
            return;
        // Must be read before the news is marked as seen.
        var page = ExpeditionSystem.FindNews(expedition);
        ExpeditionSystem.ResetQuestUpdateCount(expedition.Data);
        _news.Forget();
        _notifyMark.SetActive(NotifyMark.Type.Exclamation, false);
        bool isQuestShown = await TryShowQuest();
        if (isQuestShown)
            return;
        if (page != null)
            await ScreenController.Screen<ExpeditionQuestScreen>().Show(page);
        else
            await ScreenController.Screen<ExpeditionQuestScreen>().Show(expedition);
    }

    /// <summary>Starts or completes a quest, if one is ready. Returns whether that showed the player anything.</summary>
    static async Task<bool> TryShowQuest()
    {
        if (!ExpeditionSystem.CanShowAnyQuestAutoScreen(out var quest))
            return false;
        // A new quest without a scenario shows nothing when it starts. Read now, because Viewed changes then.
        bool isVisible = quest.Viewed || quest.Node.startCutscene != null;
        await quest.ShowAutoScreen();
        return isVisible;
    }
}
