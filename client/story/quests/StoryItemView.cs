using Corvane.Gui.Shell;
using Corvane.Kit;
using Corvane.Story;

namespace Corvane.Gui.Story;

/// <summary>Shows a quest in the journal's list, with its giver, progress and rewards.</summary>
public sealed class StoryItemView : UIComponent, IDataView<ClientQuestBehaviour>
{
    static readonly Lkey Collect = "Collect";
    static readonly Lkey ReadyToCollect = "Ready to collect";

    static readonly Tone Done = Palette.Card with { Face = Color.Hex(0xF3F8E2), Lip = Color.Hex(0xB9CF86) };

    readonly Action<CharacterData?, LString> _speak;
    readonly Action _collecting;
    readonly CanvasGroup _group = new();
    readonly ShapeImage _card = new() { TakesPointers = false };
    readonly QuestGiverView _giver;
    readonly Label _ready = Lettering.Plain("", 27, Tone.Leaf.Ink).Localized(ReadyToCollect).At(168, 66);
    readonly ItemStackList _rewardsList = new(() => new ItemStackView(44))
    {
        container = new Panel { With = [new Row { Gap = 22, Align = new(0, .5f) }] }.At(166, 107, 400, 44)
    };
    readonly QuestPicture _picture = new QuestPicture().At(576, 13, 132, 132);
    readonly UIComponent _newTaskBlock = new Badge("!", Tone.Honey, 22).Around(936, 10);
    readonly StoryTalkView _talkView = new StoryTalkView().At(168, 14, 400, 96);
    readonly StoryUpgradeBuildingView _upgradeBuilding = new StoryUpgradeBuildingView().At(168, 14, 400, 96);
    readonly StoryUniversalProgressView _universalProgress = new StoryUniversalProgressView().At(168, 14, 400, 96);
    readonly ButtonLock _completing;

    /// <param name="speak">Shows a text in the journal as the words of a character.</param>
    /// <param name="collecting">Called when the player collects a reward, before the quest disappears from the list.</param>
    public StoryItemView(Action<CharacterData?, LString> speak, Action collecting)
    {
        (_speak, _collecting) = (speak, collecting);
        _giver = new QuestGiverView(60)
        {
            With = [new TouchArea(), new Button { Clicked = () => Say(Quest!.data.description.OrDefault(Quest.data.caption)) }]
        }.At(24, 27);
        ShowButton = new BlockButton(Tone.Sky)
        {
            FontSize = 34,
            IgnoresDoubleClicks = true,
            Clicked = () => OnShow().Forget()
        }.Localized(GlobalKeys.Show).At(722, 36, 204, 88);
        CompleteButton = new BlockButton(Tone.Leaf)
        {
            FontSize = 34,
            IgnoresDoubleClicks = true,
            Clicked = () => OnCompleteQuest().Forget()
        }.Localized(Collect).At(722, 36, 204, 88);
        _completing = new(CompleteButton);
        Rect.Size = new(950, 166);
        With = [_card, _group];
        Children =
        [
            _talkView, _upgradeBuilding, _universalProgress, _giver, _ready,
            _rewardsList.container, _picture, ShowButton, CompleteButton, _newTaskBlock
        ];
    }

    public ClientQuestBehaviour? Quest { get; private set; }

    public BlockButton ShowButton { get; }

    public BlockButton CompleteButton { get; }

    public void SetData(ClientQuestBehaviour data)
    {
        Quest = data;
        (_group.Alpha, _group.TakesPointers) = (1, true);
        bool isDone = data.CanComplete;
        _card.Shape = new BlockShape(isDone ? Done : Palette.Card, 28, 7);
        _giver.Show(QuestGiverView.GetGiver(data.data), isDone);
        _ready.Object.Active = CompleteButton.Object.Active = isDone;
        ShowButton.Object.Active = !isDone;
        _newTaskBlock.Object.Active = data.IsUnseen && !isDone;
        _picture.Show(data.data, data.progress);
        _rewardsList.SetData(data.progress == null ? [] : data.data.GetAllAwards(data.progress).WithoutUselessExperience());
        _talkView.Hide();
        _upgradeBuilding.Hide();
        _universalProgress.Hide();
        if (data.progress is not { } progress)
            _talkView.Show(data);
        else if (progress.GetProgressFor<HaveCityBuildingsStep>() is { } building)
            _upgradeBuilding.Show(data, building);
        else
            _universalProgress.Show(data);
    }

    /// <summary>Creates the label for a quest's name, which has one or two lines.</summary>
    internal static Label NewTitle(float height)
    {
        var title = Lettering.Plain("", 34).At(0, 0, 400, height);
        (title.Align, title.Wraps, title.LineSpacing, title.MinFontSize) = (new(0, .5f), true, 1, 25);
        return title;
    }

    /// <summary>Fades the item out. Its space in the list stays empty until the list is refreshed.</summary>
    void FadeOut()
    {
        _group.TakesPointers = CompleteButton.Object.Active = false;
        _group.FadeTo(0, .2f).InRealTime();
    }

    void Say(LString words) => _speak(QuestGiverView.GetGiver(Quest!.data), words);

    async Task OnShow()
    {
        var quest = Quest!;
        if (quest.running)
        {
            if (quest.data is DailyQuestData)
                await ScreenController.Screen<DailyQuestScreen>().Show();
            else
                await QuestGuide.Show(quest.progress!);
            return;
        }
        await ScreenController.LeaveFor(quest.OnIconClick);
    }

    async Task OnCompleteQuest()
    {
        var quest = Quest!;
        if (!quest.CanComplete)
            return;
        _collecting();
        var (id, started, awards) = (quest.progress!.questId, quest.progress.started, quest.data.GetAllAwards(quest.progress).ToArray());
        var (position, canvas) = (CompleteButton.Rect.ScreenAt(.5f, .5f), Object.GetAbove<UIScreen>());
        var thanks = (quest.data as ScenarioQuestData)?.finishText ?? (quest.data as StoryQuestData)?.finishText;
        var giver = QuestGiverView.GetGiver(quest.data);
        using (_completing.Lock())
            await quest.Complete();
        // Compare the start time, too, since the next daily quest may already have the id of the completed one.
        bool isLeft = Modules.Quests.InstanceReadonly?.GetProgress(id) is { } running && (running.dataId, running.started) == (quest.data.itemId, started);
        // Don't animate the rewards if another screen has done that, if the quest is still running, or if the journal has closed.
        if (quest.HasThanksPage || Profile.current == null || isLeft || canvas is not { IsDestroyed: false, Object.IsLive: true })
            return;
        if (Quest == quest)
            FadeOut();
        SoundConfig.C.completeQuest.PlayOnceInUI();
        DropSystem.Drop(awards, position, canvas, skipWaiting: true);
        if (thanks is { EmptyKey: false })
            _speak(giver, thanks);
    }
}
