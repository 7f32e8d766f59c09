using Corvane.Story;

namespace Corvane.Gui.Story;

/// <summary>Shows a quest in the journal's list, with its giver, progress and rewards. The player can go to its next task or collect the rewards.</summary>
public sealed class StoryItemView : UIComponent, IDataView<ClientQuestBehaviour>
{
    static readonly Lkey Collect = "Collect";
    static readonly Lkey ReadyToCollect = "Ready to collect";

    /// <summary>The left edge and the width of the column with the quest's name, progress and rewards, in UI units.</summary>
    const float TextLeft = 168, TextWidth = 400;

    static readonly Tone Done = Palette.Card with { Face = Color.Hex(0xF3F8E2), Lip = Color.Hex(0xB9CF86) };

    readonly Action<CharacterData?, LString> _speak;
    readonly Action _onCollect;
    readonly CanvasGroup _group = new();
    readonly ShapeImage _card = new() { TakesPointers = false };
    readonly QuestGiverView _giver;
    readonly StoryProgressView _progress = new(ReadyToCollect);
    readonly ItemStackList _rewardsList = new(() => new ItemStackView(44)) { container = new Row { Gap = 22, Align = new(0, .5f) } };
    readonly QuestPicture _picture = new();
    readonly UIComponent _newTaskBlock = new Badge("!", Tone.Honey, 22);
    readonly ButtonLock _completeButtonLock;

    /// <param name="speak">Makes a character say something in the speech bubble of the journal.</param>
    /// <param name="onCollect">Called when the player collects a reward, before the quest disappears from the list.</param>
    public StoryItemView(Action<CharacterData?, LString> speak, Action onCollect)
    {
        _speak = speak;
        _onCollect = onCollect;
        _giver = new(60) { With = [new TouchArea(), new Button { Clicked = Describe }] };
        ShowButton = CreateButton(Tone.Sky, GlobalKeys.Show, OnShow);
        CompleteButton = CreateButton(Tone.Leaf, Collect, OnCompleteQuest);
        _completeButtonLock = new(CompleteButton);
        Rect.Size = new(950, 166);
        With = [_card, _group];
        // From left to right: the giver, the text above the rewards, the picture of the next task, and a button.
        Children =
        [
            _giver.In(Anchor.TopLeft, new(24, 27, 0, 0)),
            _progress.Sized(TextWidth, 96).In(Anchor.TopLeft, new(TextLeft, 14, 0, 0)),
            _rewardsList.container.Sized(TextWidth, 44).In(Anchor.BottomLeft, new(TextLeft - 2, 0, 0, 15)),
            _picture.Sized(132, 132).In(Anchor.TopRight, new(0, 13, 242, 0)),
            ShowButton,
            CompleteButton,
            _newTaskBlock.On(Anchor.TopRight, 14, 10)
        ];
    }

    public ClientQuestBehaviour? Quest { get; private set; }

    public BlockButton ShowButton { get; }

    public BlockButton CompleteButton { get; }

    public void SetData(ClientQuestBehaviour quest)
    {
        Quest = quest;
        // This view may have faded out when the player completed its previous quest.
        _group.Alpha = 1;
        _group.TakesPointers = true;
        bool isDone = quest.CanComplete;
        _card.Shape = new BlockShape(isDone ? Done : Palette.Card, 28, 7);
        _giver.Show(QuestGiverView.GetGiver(quest.data), isDone);
        CompleteButton.Object.Active = isDone;
        ShowButton.Object.Active = !isDone;
        _newTaskBlock.Object.Active = quest.IsUnseen && !isDone;
        _progress.Show(quest);
        _picture.Show(quest.data, quest.progress);
        _rewardsList.SetData(quest.progress == null ? [] : quest.data.GetAllAwards(quest.progress).WithoutUselessExperience());
    }

    /// <summary>Creates the button at the right end. Both buttons have the same position, and only one of them is visible.</summary>
    static BlockButton CreateButton(Tone tone, LString text, Func<Task> clicked) => new BlockButton(tone)
    {
        FontSize = 34,
        IgnoresDoubleClicks = true,
        Clicked = () => clicked().Forget()
    }.Localized(text).Sized(204, 88).In(Anchor.TopRight, new(0, 36, 24, 0));

    void Describe() => _speak(QuestGiverView.GetGiver(Quest!.data), Quest.data.description.OrDefault(Quest.data.caption));

    /// <summary>Shows the player the next task of the quest. If the quest hasn't started yet, starts it.</summary>
    Task OnShow()
    {
        var quest = Quest!;
        if (!quest.running)
            return ScreenController.LeaveFor(quest.OnIconClick);
        return quest.data is DailyQuestData ? ScreenController.Screen<DailyQuestScreen>().Show() : QuestGuide.Show(quest.progress!);
    }

    /// <summary>Completes the quest, and then celebrates that if the journal is still open.</summary>
    async Task OnCompleteQuest()
    {
        var quest = Quest!;
        if (!quest.CanComplete)
            return;
        _onCollect();
        // Remembers the quest's rewards and this position, because both can be gone afterwards.
        var completion = new QuestCompletion(quest, Object.GetAbove<UIScreen>(), CompleteButton.Rect.ScreenAt(.5f, .5f));
        using (_completeButtonLock.Lock())
            await quest.Complete();
        if (!completion.MustBeShown)
            return;
        // The list may have been refreshed, so that this view shows another quest.
        if (Quest == quest)
            FadeOut();
        completion.Show(_speak);
    }

    /// <summary>Fades the item out. Its space in the list stays empty until the list is refreshed.</summary>
    void FadeOut()
    {
        _group.TakesPointers = false;
        CompleteButton.Object.Active = false;
        _group.FadeTo(0, .2f).InRealTime();
    }
}
