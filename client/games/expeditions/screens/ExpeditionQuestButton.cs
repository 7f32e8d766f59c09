using Corvane.Games;
using Corvane.Gui.Shell;

namespace Corvane.Gui.Games;

/// <summary>The button that opens the logbook of an expedition. Messages beside it announce new quests, progress and awards.</summary>
public sealed class ExpeditionQuestButton : UIComponent, IDropTarget
{
    /// <summary>How long a message beside the button stays visible, and how long it then fades, in seconds.</summary>
    const float ShowTime = 8, FadeTime = 2;

    static readonly Lkey NewTask = "A new page in the logbook", TaskProgress = "One step further", Present = "There's a present in the logbook";

    readonly Panel _face = new();
    readonly TimeLabel _time = new("", Palette.Cocoa, 26);
    readonly Pill _timer;
    readonly NotifyMark _notifyMark = new();
    readonly CanvasGroup _messageFade = new();
    readonly Label _text = Lettering.Plain("", 28);
    readonly Panel _message;
    ActiveExpedition? _expedition;
    IModulesSubscriber? _subscriber;
    Tween? _hiding, _punch;

    /// <summary>The new quest that the button announces, or null. It stays here until its message has disappeared, even if the player has seen it.</summary>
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
        _message = new()
        {
            With = [_messageFade],
            Children = [new Bubble(_text) { Padding = new(24, 18), TailLength = 22, TailFrom = new(0, .5f), Rect = { Anchor = Anchor.Left } }]
        };
        With = [new TouchArea(), new Button { Clicked = () => Click().Forget() }];
        Children = [_face.On(Anchor.Top, y: 76), _timer.On(Anchor.Bottom, y: 28), _notifyMark.On(Anchor.TopRight, 18, 28), _message.On(Anchor.TopRight, -22, 76)];
        _message.Object.Active = false;
    }

    public bool IsTarget(ItemStack stack) => stack.stackType == StackType.EventScore && GameData.As<ExpeditionEventData>(stack.itemId) != null;

    public void EndFly(ItemStack stack)
    {
        _punch?.Kill();
        _punch = DropSystem.GetPunchTween(_face.Object);
    }

    public Vector2 GetFlyDestination() => _face.Rect.ScreenAt(.5f, .5f);

    protected override void OnEnable()
    {
        _expedition = ExpeditionSystem.Here;
        _timer.Object.Active = _expedition?.Event?.TimeRange != null;
        if (_expedition?.Event?.TimeRange is { } range)
            _time.Localized(new LTimeLeft(range.end, isShort: true));
        ClientProfile.CreateSubscriber(UpdateNotifications, ref _subscriber).To<Expeditions>().To<ExpeditionScenes>().To<Promotions>().Subscribe();
        OwnWhileEnabled(() => ClientProfile.DisposeSubscriber(ref _subscriber));
        OwnWhileEnabled(EventManager.Instance.AddHandler<ExpeditionSystem.QuestUpdateIncrement>(_ => UpdateNotifications()));
        UpdateNotifications();
    }

    void UpdateNotifications()
    {
        ENodeQuestBehaviour[] quests = [.. _expedition?.GetActiveNodes<ENodeQuestBehaviour>() ?? []];
        _announced = quests.FirstOrDefault(active => !active.Viewed) ?? _announced;
        ShowFace(_announced ?? quests.LastOrDefault());
        bool hasPresent = _expedition?.Event?.Progress is { HasAvailableStageAwards: true };
        bool hasNews = hasPresent || _announced != null || _expedition != null && ExpeditionSystem.GetAllNotifiedQuests(_expedition.Data).Any();
        _notifyMark.SetActive(NotifyMark.Type.Exclamation, hasNews);
        Announce(hasPresent);
        _hadPresent = hasPresent;
        _seenProgress = ExpeditionSystem.QuestUpdateCount;
    }

    /// <summary>Announces the most important news since the last update. Without news, a message that is visible stays until its time is over.</summary>
    void Announce(bool hasPresent)
    {
        if (_announced != null)
            ShowNotification(NewTask);
        else if (hasPresent && !_hadPresent)
            // If all quests are completed, the message stays visible, because the player has no other reason to open the logbook.
            ShowNotification(Present, stays: _expedition!.Event!.IsDone);
        else if (_hadPresent && !hasPresent)
            // The player has taken the present, so the message about it is out of date.
            _message.Object.Active = false;
        else if (_seenProgress < ExpeditionSystem.QuestUpdateCount)
            ShowNotification(TaskProgress);
    }

    /// <summary>Shows the portrait of the character who has given a quest, or of the avatar if there is no quest.</summary>
    void ShowFace(ENodeQuestBehaviour? quest)
    {
        if ((quest?.Node.character ?? _expedition?.Data.avatarCharacter) is not { } person || person == _shownPerson)
            return;
        _shownPerson = person;
        _face.Refill(new Portrait(App.Assets.Get<Sprite>(person.icon.guid), Tone.Honey.Light, 70) { Rect = { Anchor = Anchor.Center } });
    }

    void ShowNotification(Lkey text, bool stays = false)
    {
        _hiding?.Kill();
        _text.Localized(text);
        _message.Object.Active = true;
        _messageFade.Alpha = 1;
        if (stays)
            return;
        var sequence = new Sequence(this);
        sequence.Delay(ShowTime);
        sequence.Append(_messageFade.FadeTo(0, FadeTime));
        _hiding = sequence.OnEnd(_ =>
        {
            _message.Object.Active = false;
            if (_announced is { Viewed: true })
                _announced = null;
        });
    }

    /// <summary>Shows what the button announces: a quest that starts or is completed, or the page of the logbook with news.</summary>
    async Task Click()
    {
        if (_expedition is not { } expedition)
            return;
        var news = ExpeditionSystem.FindNews(expedition);
        ForgetNews(expedition);
        bool hasShownQuest = await TryShowQuest();
        if (hasShownQuest)
            return;
        if (news != null)
            await ScreenController.Screen<ExpeditionQuestScreen>().Show(news);
        else
            await ScreenController.Screen<ExpeditionQuestScreen>().Show(expedition);
    }

    /// <summary>Starts or completes a quest if one is due.</summary>
    /// <returns>Whether the player has seen something. Some quests start without showing anything.</returns>
    static async Task<bool> TryShowQuest()
    {
        if (!ExpeditionSystem.CanShowAnyQuestAutoScreen(out var quest))
            return false;
        // Read now, because it changes when the quest starts.
        bool showsSomething = quest.HasAutoScreen;
        await quest.ShowAutoScreen();
        return showsSomething;
    }

    void ForgetNews(ActiveExpedition expedition)
    {
        ExpeditionSystem.ResetQuestUpdateCount(expedition.Data);
        _hiding?.Kill();
        _message.Object.Active = false;
        _notifyMark.SetActive(NotifyMark.Type.Exclamation, false);
        _announced = null;
        // A waiting present isn't announced again, so _hadPresent stays.
        _seenProgress = 0;
    }
}
