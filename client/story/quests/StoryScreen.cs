using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Network;
using Corvane.Shell;
using Corvane.Story;

namespace Corvane.Gui.Story;

/// <summary>The journal: shows the progress of the story as a row of lanterns, the current chapter and the list of quests.</summary>
public sealed class StoryScreen : StallScreen, IScreenSetup, IDropTargetProvider, IDropTarget, IUnderChestScreen
{
    static readonly Lkey Header = "Journal";
    static readonly Lkey<int> Desc = "Chapter [0]";
    static readonly Lkey Told = "The story is told";
    static readonly Lkey AllDone = "All done for now";
    static readonly Lkey AllDoneDesc = "The list is empty. I checked both sides.";
    static readonly Lkey<int> More = "You'll get more tasks at level [0].";

    /// <summary>How long the list isn't refreshed after the player collects a reward, in seconds. Until then, the other quests keep their positions.</summary>
    const float RefreshDelay = 1;

    static readonly Color Evening = Color.Hex(0x5568B5);

    readonly SimpleList<StoryItemView, ClientQuestBehaviour> _list;
    readonly Panel _lanterns = new Panel().At(0, 0, 1632, 230);
    readonly Label _desc = Lettering.Plain("", 26, Palette.Mocha).At(0, 14, 610, 32).Centred(), _title = Lettering.Plain("", 44).At(20, 42, 570, 62).Centred(1);
    readonly ChapterPicture _chapterPicture = new ChapterPicture().At(22, 112);
    readonly Bar _bar = new Bar(Tone.Honey, 46);
    readonly ProgressBar _progressBar;
    readonly UIComponent _storyPointsIcon = Icons.Image("storyPoints", 104);
    readonly ItemStackList _chapterRewards = new(() => new ItemStackView(44))
    {
        container = new Panel { With = [new Row { Gap = 20, Align = new(.5f) }] }.At(34, 452, 384, 54)
    };
    readonly Panel _rewards = new();
    readonly AwardsTooltip _awardTooltip = new();
    readonly Image _chest = Icons.Image("chapter1Chest", 190);
    readonly Button _awardButton = new();
    readonly Panel _emptyBlock;
    readonly Label _emptyText = Lettering.Sentence("", 30, Palette.Mocha).At(150, 350, 650, 90).Centred();

    /// <summary>The text below the list that tells at which level the player gets new quests.</summary>
    readonly Label _more = Lettering.Plain("", 28, Palette.Mocha);
    readonly ScrollView _scroll;
    Tween? _punchTween;
    bool _isAnimationLocked;
    int _lastChapterSent = -1;

    /// <summary>The end of the current <see cref="RefreshDelay"/>, in seconds of <see cref="App.Clock"/>.</summary>
    double _noRefreshUntil;

    public StoryScreen() : base(Header, Evening)
    {
        _list = new(() => new StoryItemView(_chapterPicture.Say, () => DelayRefresh().Forget()))
        {
            container = new Panel { With = [new Column { Gap = 14, FitsHeight = true, FitsWidth = true, Padding = new(0, 12, 0, 20) }] }
        };
        _progressBar = new(_bar);
        _bar.Add(_storyPointsIcon.Around(-14, 19));
        _awardButton.Clicked = ShowTip;
        _chest.Object.Add(_awardButton);
        _chest.TakesPointers = true;
        var page = new Panel { With = [new ShapeImage { Shape = new BlockShape(Palette.Card, 28, 7), TakesPointers = false }] };
        _rewards.Add(
            new ShapeImage { Shape = new PlateShape(Palette.Butter, 27), TakesPointers = false }.At(28, 452, 480, 54),
            _chapterRewards.container,
            _chest.At(418, 328));
        page.Add(_desc, _title, _chapterPicture, _bar, _rewards.At(0, 0));
        _emptyBlock = new Panel { Object = { Active = false } };
        _emptyBlock.Add(
            new QuestGiverView(110) { Object = { Name = "Meylin" } }.Around(475, 150),
            Lettering.Plain("", 42).Localized(AllDone).At(0, 290, 950, 60).Centred(),
            _emptyText);
        var tasks = new Panel
        {
            With = [new Column { Align = new(.5f), FitsHeight = true, FitsWidth = true, Padding = new(0, 0, 0, 24) }],
            Children = [_list.container, _more]
        };
        _scroll = new ScrollView { Vertical = true, With = [new TouchArea()], Content = tasks.Rect };
        Content.Add(
            _lanterns, page.At(24, 232, 610, 526),
            _scroll.At(646, 220, 974, 560),
            _emptyBlock.At(658, 232, 950, 526));
        Children = [_awardTooltip];
        SubscribeWhenActive(OnRefresh).To<Quests>();
        SubscribeWhenActive(OnRefreshBar).To<Stories>();
    }

    /// <summary>The visible quests, from top to bottom.</summary>
    public IEnumerable<StoryItemView> Items => _list.Elements;

    static Stories Story => Stories.InstanceReadonly;

    /// <summary>Whether the player has logged out, possibly while story points were still flying to the journal.</summary>
    static bool HasLeft => Profile.current == null;

    /// <summary>The player's story points in the current chapter, without those that are still flying, and the number that completes the chapter.</summary>
    /// <remarks>After the last chapter, both numbers are the total of the player's story points.</remarks>
    internal static (int Now, int Goal) Points => Story.Active
        ? (Math.Max(0, FakeInventory.StoryPoints - Story.PrevPointsToComplete), Story.chapterData.storyPointsToComplete - Story.PrevPointsToComplete)
        : (FakeInventory.StoryPoints, FakeInventory.StoryPoints);

    /// <summary>Whether all chapters are completed.</summary>
    internal static bool IsStoryCompleted => Story.currentChapter >= Chapters.Length;

    static StoryChapterData[] Chapters => StoriesData.Instance!.chapters;

    /// <summary>The next player level that brings new quests, or null if none does.</summary>
    static int? NextLevel =>
        QuestsData.Instance.Quests.OfType<StoryQuestData>()
            .Where(quest => !IsForLaterChapter(quest))
            .Select(quest => quest.needQuest is ScenarioQuestData opening ? Math.Max(quest.minlevel, opening.minlevel) : quest.minlevel)
            .Where(level => level > Inventory.InstanceReadonly.level)
            .Min(level => (int?)level);

    public Task Setup()
    {
        _chapterPicture.Clear();
        _noRefreshUntil = 0;
        OnRefresh();
        OnRefreshBar();
        _scroll.Value = Vector2.One;
        return Task.CompletedTask;
    }

    public override void Close()
    {
        _punchTween?.Complete();
        base.Close();
        _isAnimationLocked = false;
        TryTakeAward(forceCheck: true).Forget();
    }

    /// <summary>False, so that the contents of a chest don't fly across the journal.</summary>
    bool IUnderChestScreen.ChestDropEnabled => false;

    /// <summary>Returns the journal's progress bar for story points, which otherwise fly to the button on the main screen.</summary>
    public IDropTarget? GetDropTarget(ItemStack stack) => stack.IsCurrency(CurrencyType.StoryPoints) ? this : null;

    public Vector2 GetFlyDestination() => _storyPointsIcon.Rect.ScreenAt(.5f, .5f);

    public void PrepareFly(ItemStack stack)
    {
        _isAnimationLocked = true;
        OnRefreshBar();
    }

    public void EndFly(ItemStack stack)
    {
        SoundConfig.C.storiesEarnPoints.PlayOnceInUI();
        _punchTween?.Kill();
        _punchTween = DropSystem.GetPunchTween(_storyPointsIcon).OnEnd(_ => UnlockIfNoAnimation());
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        OwnWhileEnabled(FakeInventory.OnChanged.Follow(OnRefreshBar));
    }

    protected internal override async Task OnActivate(bool push)
    {
        QuestPopupView.Instance?.HideImmidiatly();
        await base.OnActivate(push);
        TryTakeAward(forceCheck: true).Forget();
    }

    protected internal override async Task OnDeactivate(bool pop)
    {
        SetSeen().Forget();
        await base.OnDeactivate(pop);
    }

    /// <summary>Returns whether a quest can't start before the player has completed the current chapter.</summary>
    static bool IsForLaterChapter(StoryQuestData quest) => quest.needQuest is { } opening
        && !Quests.InstanceReadonly.IsCompleted(opening)
        && Chapters.Skip(Story.currentChapter + 1).Any(chapter => opening.Equals(chapter.opening));

    /// <summary>Saves that the player has seen the journal. Does nothing if the connection is already closed.</summary>
    static async Task SetSeen()
    {
        if (Connection.Current != null)
            await new Stories.SeenDateRequest();
    }

    /// <summary>Refreshes the list of quests. Those that can be completed come first, then new ones.</summary>
    void OnRefresh()
    {
        if (App.Clock.Now < _noRefreshUntil)
            return;
        var quests = QuestSystem.activeQuests.Values.Where(quest => quest.ShowInTodoList).Concat(QuestSystem.GetQuestsWithIcon(0))
            .OrderByDescending(quest => quest.CanComplete).ThenByDescending(quest => quest.IsUnseen).ThenByDescending(quest => quest.data.sortOrder).ToArray();
        _list.SetData(quests);
        _emptyBlock.Object.Active = quests.Length == 0;
        _more.Object.Active = quests.Length > 0 && NextLevel != null;
        var more = NextLevel is { } level ? More[level] : null;
        _more.Localized(more);
        _emptyText.Localized(more ?? AllDoneDesc);
        if (quests.Length == 0)
            _emptyBlock.Object.GetBelow<QuestGiverView>()!.Show(GlobalConfigs.Instance.characters.meylin);
    }

    async Task DelayRefresh()
    {
        _noRefreshUntil = App.Clock.Now + RefreshDelay;
        await Wait.Until(() => App.Clock.Now >= _noRefreshUntil);
        if (!IsDestroyed && !HasLeft)
            OnRefresh();
    }

    void OnRefreshBar()
    {
        if (HasLeft)
            return;
        int chapter = Math.Min(Story.currentChapter, Chapters.Length - 1);
        _desc.Localized(IsStoryCompleted ? Told : Desc[chapter + 1]);
        _title.Localized(Chapters[chapter].opening?.caption);
        _chapterPicture.SetChapter(Chapters[chapter]);
        var (current, goal) = Points;
        _progressBar.format = IsStoryCompleted ? ProgressBarFormat.NoText : ProgressBarFormat.Relative;
        _progressBar.SetProgress(current, goal, useEasing: Object.IsLive);
        var reward = Story.Active ? Story.chapterData.reward : null;
        _chapterRewards.SetData(reward?.PossibleReward ?? []);
        _rewards.Object.Active = reward != null;
        // Without rewards below it, the progress bar is wider and lower.
        _bar.At(92, reward != null ? 394 : 424, reward != null ? 326 : 460, 46);
        if (reward != null)
            _chest.Sprite = App.Assets.Get<Sprite>(ItemStack.Chest(reward, 1).GetIcon());
        ShowLanterns();
    }

    void ShowTip()
    {
        if (Story is { Active: true, chapterData.reward: { } reward })
            _awardTooltip.Show(_awardButton, reward.PossibleReward);
    }

    /// <summary>Completes the chapter if the player has enough story points. Plays its last scenario, then gives the player its chest.</summary>
    /// <param name="forceCheck">Whether points that are still flying count, too.</param>
    async Task TryTakeAward(bool forceCheck)
    {
        if (HasLeft)
            return;
        int chapter = Story.currentChapter;
        if (_isAnimationLocked || !Story.Active || _lastChapterSent >= chapter)
            return;
        if ((forceCheck ? Inventory.InstanceReadonly.storyPoints : FakeInventory.StoryPoints) < Story.chapterData.storyPointsToComplete)
            return;
        _lastChapterSent = chapter;
        try
        {
            SoundConfig.C.storiesCompleteChapter.PlayOnceInUI();
            await Scenario.Start(Story.chapterData.finishScenario);
            if (HasLeft)
                return;
            using (ScreenController.LockScreen())
                await new Stories.CompleteChapterRequest { chapter = chapter };
        }
        catch
        {
            _lastChapterSent = -1;
            throw;
        }
        AutoScreenSystem.TryShowScreens().Forget();
    }

    void UnlockIfNoAnimation()
    {
        if (FakeInventory.GetFlyAmount(StackType.Currency, (int)CurrencyType.StoryPoints) != 0)
            return;
        _isAnimationLocked = false;
        TryTakeAward(forceCheck: false).Forget();
    }

    /// <summary>Shows a lantern for each chapter that has one. The lanterns of completed chapters and of the current one are lit.</summary>
    void ShowLanterns()
    {
        _lanterns.Object.DestroyChildren();
        int all = Chapters.Count(HasLantern), lit = Chapters.Take(Story.currentChapter).Count(HasLantern);
        for (int i = 0; i < all; i++)
        {
            bool isTold = i < lit, isNow = i == lit;
            float x = _lanterns.Rect.Width * (i + .5f) / all, drop = isNow || i % 2 == 1 ? 22 : 6, size = isNow ? 210 : 164;
            // The upper end of the lantern's cord is hidden behind the awning of the screen.
            _lanterns.Add(new Image { Color = Color.Hex(0x8B6242), TakesPointers = false }.At(x - 2.5f, -60, 5, 70 + drop));
            if (isTold || isNow)
            {
                var glow = Icons.Image("fx-glow", size * 1.65f);
                glow.Color = Color.Hex(0xFFC24A).Fade(isNow ? .9f : .55f);
                _lanterns.Add(glow.Around(x, drop + size * .5f));
            }
            var lantern = Icons.Image(isTold || isNow ? "storyPoints" : "lanternOut", size);
            _lanterns.Add(lantern.At(x - size / 2, drop - 8));
            float aside = isNow ? 44 : 36, below = isNow ? 38 : 32;
            lantern.Add(
                (isTold ? Badge.Check(21) : new Badge($"{i + 1}", isNow ? Tone.Honey : Tone.Off with { Face = Tone.Off.Lip }, isNow ? 27 : 21))
                    .Around(size - aside, size - below));
        }

        static bool HasLantern(StoryChapterData chapter) => chapter.lantern != default;
    }
}
