using System.Reflection;
using Corvane.Gui.Spending;
using Corvane.Gui.Story;
using Corvane.Modules;
using Engine.Testing;

namespace Corvane.Client.Tests;

/// <summary>Tests tales with a small sample tale.</summary>
public sealed class TaleTests : IDisposable
{
    readonly StartedGame _game;
    readonly SampleTale _sample;

    public TaleTests()
    {
        SampleTale? sample = null;
        _game = new(frameTime: .1f, prepare: () => AppVersion.App.IsCheats = true)
        {
            Ending = () =>
            {
                AppVersion.App.IsCheats = false;
                sample?.Dispose();
            },
        };
        _sample = sample = new();
    }

    TestApp App => _game.App;

    static GameSceneTales World => GameSceneTales.Get()!;

    /// <summary>The names of the tale's visible objects.</summary>
    string Seen => string.Join(' ', _sample.Tale.Entities.Where(thing => World.GetEntity(thing) is { Object.IsLive: true }).Select(thing => thing.view.guid));

    TaleTooltip? Sign => World.GetEntity(_sample.Gate)!.ui.GetEntityTooltip<TaleTooltip>();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void TaleShowsItsObjectsAndScenariosInTheWorld()
    {
        _game.RestartLater(Duration.Zero);
        Assert.Equal((null, _sample.Tale, SampleTale.GateView), (World.ActiveTale, World.FirstPendingTale, Seen));
        World.GetEntity(_sample.Gate)!.Tap();
        App.Until(() => ScreenController.Instance.Peek() is UnlockTalesScreen);

        _game.RestartLater(Duration.Zero, wallet => wallet.level = _sample.Tale.level);
        App.Until(() => Scenario.Active.Count > 0);
        Assert.Equal($"{SampleTale.GateView} reeds1 boat", Seen);
        // The scenario plays the gate's animation "ring", hides the boat, and shows the first action.
        App.Until(() => NextTaleActionView.Instance.Object.IsLive);
        Assert.Equal((SampleTale.GateView + " reeds1", "stand ring"), (Seen, _sample.Movements));
        App.Advance(1);
        App.Click(new Vector2(640, 300));
        App.Until(() => Scenario.Active.Count == 0);
        App.Until(() => !NextTaleActionView.Instance.Object.IsLive);
        Assert.True(Sign is { Shown: true });
        Assert.Equal(3, Inventory.InstanceReadonly.Count(ItemStack.SpecialItem(_sample.Tale.costItem!, 1)));
        Assert.True(World.CanCompleteAnyAction);

        App.Await(World.CheatCompleteTaleActions([_sample.Ask]));
        App.Until(() => Seen == SampleTale.GateView + " reeds1 oldWell");
        App.Until(() => _sample.Movements == "stand ring open");
        Assert.Equal((2, 5), (World.CurrentRewardAmount, World.TotalRewardAmount));

        // A restart must restore the tale's objects and the low water of the river.
        _game.RestartLater(Duration.Zero, wallet => wallet.items[_sample.Tale.costItem!.itemId] = 0);
        Assert.Equal((SampleTale.GateView + " reeds1 oldWell", "open", true), (Seen, _sample.Movements, Sign is { Shown: true }));
        Assert.Equal((0, TerrainType.ShallowWater), (Scenario.Active.Count, Land));

        App.ClickPanel("Console");
        Assert.True(Tales.InstanceReadonly.progress!.MissingCostAmount > 0);
        App.ClickPanel("Skip Tales");
        App.ClickPanel("Cheat Items");
        App.Until(() => Tales.InstanceReadonly.progress!.MissingCostAmount == 0);
        App.ClickPanel("Skip Tales");
        App.ClickPanel("Skip tale");
        App.Until(() => World.ActiveTale == null);
        App.Until(() => Seen == "reeds1 woodenBench");
        Assert.Equal(TerrainType.Default, Land);
        Assert.False(World.HasNextTale);
    }

    [Fact]
    public void TaleStartsWhenThePlayerReachesItsLevel()
    {
        _sample.Tale.startScenario = null;
        _game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = _sample.Tale.level - 1;
            wallet.experience = wallet.MaxExperienceAtCurrentLevel;
        });
        App.Until(() => ScreenController.Instance.Peek() is LevelUpScreen { Locked: false });
        Assert.Null(World.ActiveTale);
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Until(() => World.ActiveTale != null);
    }

    /// <summary>While the tale's book is closing, a quick click can hit the button that opens it. The book must not open again above the popup.</summary>
    [Fact]
    public void TaleStaysClosedBehindThePopupAboutMissingItems()
    {
        _game.RestartLater(Duration.Zero, wallet => wallet.level = _sample.Tale.level);
        App.Until(() => Scenario.Active.Count > 0);
        _game.RestartLater(Duration.Zero, wallet => wallet.items[_sample.Tale.costItem!.itemId] = 0);
        App.Await(TaleScreen.OpenByClick());
        App.Advance(1);
        var book = (TaleScreen)ScreenController.Instance.Peek()!;
        App.Click(book.GetFirstCompleteButton().Rect);
        App.Until(() => !book.opened);
        TaleScreen.OpenByClick().Forget();
        App.Advance(2);
        Assert.IsType<NotEnoughResourcesPopup>(ScreenController.Instance.Peek());
    }

    /// <summary>The player has three compasses. The action costs two, and the answer "yes" two more. Nothing is paid until the player has all four.</summary>
    [Fact]
    public void ActionStaysOpenUntilItsAnswerIsPaid()
    {
        _sample.AddQuestion(cost: 2);
        _game.RestartLater(Duration.Zero, wallet => wallet.level = _sample.Tale.level);
        App.Until(() => World.ActiveTale != null);
        App.Advance(1);
        var asking = SayYes();
        App.Until(() => ScreenController.Instance.Peek() is NotEnoughResourcesPopup { Locked: false });
        App.Advance(1);
        App.Click(((NotEnoughResourcesPopup)ScreenController.Instance.Peek()!).ShowButton.Rect);
        App.Await(asking);
        App.Until(() => ScreenController.Instance.Peek() is Gui.Trade.OrderBoardScreen { Locked: false });
        App.Advance(1);
        Assert.IsType<Gui.Trade.OrderBoardScreen>(ScreenController.Instance.Peek());
        Assert.True(Tales.InstanceReadonly.IsActive(_sample.Ask));

        App.Await(ScreenController.Instance.CloseAllScreens());
        new ChangeInventory { stacks = [ItemStack.SpecialItem(_sample.Tale.costItem!, 1)] }.Run();
        App.Await(SayYes());
        Assert.True(Tales.InstanceReadonly.GetProgress(_sample.Ask) is { Completed: true, choiceResult: true });
        Assert.Equal(0, Inventory.InstanceReadonly.Count(ItemStack.SpecialItem(_sample.Tale.costItem!, 1)));

        // Completing the action gives two letters, and the answer "yes" a third one.
        TaleScreen.OpenByClick().Forget();
        App.Until(() => Texts().Contains("Including 1 for your choice"));
        Assert.Contains("+3", Texts());

        static List<string> Texts()
        {
            List<string> texts = [];
            foreach (var label in ScreenController.Instance.Peek()!.Object.AllBelow<Label>())
                texts.Add(label.Text);
            return texts;
        }
    }

    Task SayYes()
    {
        var asking = World.CompleteAction(_sample.Ask);
        App.Until(() => ScreenController.Instance.Peek() is TaleChoiceScreen { Locked: false, yesButton.Object.IsLive: true });
        App.Advance(1);
        App.Click(((TaleChoiceScreen)ScreenController.Instance.Peek()!).yesButton.Rect);
        return asking;
    }

    [Fact]
    public void AcademyShowsTheProgressOfItsTale()
    {
        _sample.Tale.startScenario = null;
        _sample.AcademyLot.requiredTale = new(_sample.Tale);
        _game.RestartLater(Duration.Zero, wallet => wallet.level = 12, people: 300, build: city => city.lastDistrict = 1);
        var academy = GameScenePlayerCity.Get()!.GetSlot<AcademyEntityBehaviour>()!;
        App.Until(() => World.ActiveTale != null && academy.ui.GetEntityTooltip<TaleTooltip>() is { Shown: true });
        Assert.Equal("0/5", academy.ui.GetEntityTooltip<TaleTooltip>()!.Object.GetBelow<Kit.Bar>()!.Text);
        Assert.Null(academy.ui.GetEntityTooltip<BuildEntityTooltip>());

        App.Await(new Cheat.CompleteTaleAction { taleActions = [.. _sample.Tale.Actions] }.WaitForServerApprove());
        App.Until(() => academy.ui.GetEntityTooltip<TaleTooltip>() == null);
        Assert.NotNull(academy.ui.GetEntityTooltip<BuildEntityTooltip>());
    }

    [Fact]
    public void TimedActionGetsExtraTimeAfterItsDeadline()
    {
        var hurry = BeginUrgentTask();
        var record = Tales.InstanceReadonly.GetProgress(hurry)!;
        var end = record.finishTime;
        Assert.True(end.IsActive);
        var reminder = Assert.Single(new TimepressNotificationProvider().Notifications());
        Assert.Equal((end - Duration.Minutes(15), true), (reminder.time, reminder.ignoreMinimalPeriod));

        _game.GoTo(end + Duration.Seconds(1));
        App.Until(() => Tales.InstanceReadonly.GetProgress(hurry)!.ExtraTime);
        Assert.Equal(end + _sample.Tale.extraTime, Tales.InstanceReadonly.GetProgress(hurry)!.finishTime);
    }

    /// <summary>An action's deadline passes while the game is minimised. The action gets extra time, even if the player then opens the tale at once.</summary>
    [Fact]
    public void ExtraTimeIsGivenWhenTheTaleIsOpenedFirst()
    {
        var hurry = BeginUrgentTask();
        App.Minimise();
        _game.GoTo(Tales.InstanceReadonly.GetProgress(hurry)!.finishTime + Duration.Seconds(1));
        App.Advance(1);
        App.Restore();
        App.Click(MainScreen.Instance!.Part<TaleButton>().Target);
        App.Until(() => Book != null);
        App.Advance(2);
        Assert.True(Tales.InstanceReadonly.GetProgress(hurry) is { ExtraTime: true, Expired: false });
    }

    /// <summary>An action's deadline passes while the tale is open. Until the tale is closed, the player can still pay diamonds for the action.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ExpiredActionCanBeBoughtUntilTheTaleIsClosed(bool buys)
    {
        var hurry = _sample.AddUrgentTask();
        _game.RestartLater(Duration.Zero, wallet =>
        {
            wallet.level = _sample.Tale.level;
            wallet.currency[CurrencyType.Cash].Award(500, info: null);
        });
        App.Until(() => World.ActiveTale != null);
        App.Advance(1);
        new ForgetTutorial { id = TutorialId.TalesFailPhoto }.Run();
        App.Click(MainScreen.Instance!.Part<TaleButton>().Target);
        App.Until(() => Book != null);
        App.Advance(1);
        App.Click(Card.startButton.Rect);
        App.Until(() => Book != null && Card.completeButton.Object.IsLive);
        App.Advance(1);

        _game.GoTo(Tales.InstanceReadonly.GetProgress(hurry)!.finishTime + Duration.Seconds(1));
        App.Until(() => Card.completeButtonCashState.Object.IsLive);
        App.Until(() => Card.timer.TimerAnimator!.Object.Rect.Shift.Y > 10, 5);
        int cash = Inventory.InstanceReadonly.cash, price = SharedUtils.GetMissingCashCost(Tales.InstanceReadonly.GetProgress(hurry)!.Cost!);
        if (buys)
            App.Click(Card.completeButtonCashState.Rect);
        else
            Book!.Close();
        App.Until(() => Tales.InstanceReadonly.GetProgress(hurry) is { Rewarded: true } or { Expired: true });
        Assert.Equal(buys ? (cash - price, 1) : (cash, 0), (Inventory.InstanceReadonly.cash, World.CurrentRewardAmount));
        // Without the purchase, the player doesn't get the action's letter. When the tale is opened again, a tutorial explains that.
        if (buys)
            return;
        App.Until(() => !ScreenController.Instance.IsBusy);
        App.Click(MainScreen.Instance!.Part<TaleButton>().Target);
        App.Until(() => TutorialSystem.active);
        new TutorialPlayer(App).PlayUntil(() => !TutorialSystem.active && !ScreenController.Instance.IsBusy);
        Assert.Equal(TutorialState.Completed, Tutorial.InstanceReadonly.GetState(TutorialId.TalesFailPhoto));
    }

    /// <summary>The player clicks the start button while letters are flying. The action starts when they have arrived, without another click.</summary>
    /// <remarks>The tutorial about timed actions then comes too late to ask for that click.</remarks>
    [Fact]
    public void ClickWhileLettersFlyStartsTheAction()
    {
        var hurry = OpenWithFlyingLetters();
        var button = App.Center(Card.startButton.Rect);
        App.Click(button);
        App.Click(button);
        Assert.False(Book!.OpenAnimationsDone.IsCompleted);
        Assert.False(Tales.InstanceReadonly.GetProgress(hurry)!.Started);
        App.Until(() => Tales.InstanceReadonly.GetProgress(hurry)!.Started);
        App.Until(() => Book != null && Card.completeButton.Object.IsLive);
        Assert.Equal(2, World.CurrentRewardAmount);
        App.Until(() => TutorialSystem.active);
        new TutorialPlayer(App).PlayUntil(() => !TutorialSystem.active, most: 5);
        Assert.Equal(TutorialState.Completed, Tutorial.InstanceReadonly.GetState(TutorialId.TalesTimepress));
    }

    /// <summary>The tutorial about timed actions must not be lost if the player opens the bank while letters are flying. It starts at the next visit.</summary>
    [Fact]
    public void TutorialAboutTimedActionsWaitsForTheNextVisit()
    {
        var hurry = OpenWithFlyingLetters();
        App.Click(Book!.Object.GetBelow<CashCount>()!.Rect);
        App.Until(() => ScreenController.Instance.Peek() is BankScreen);
        App.Advance(4);
        Assert.False(TutorialSystem.active);
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Advance(1);
        App.Click(MainScreen.Instance!.Part<TaleButton>().Target);
        App.Until(() => TutorialSystem.active);
        new TutorialPlayer(App).PlayUntil(() => !TutorialSystem.active);
        Assert.Equal(TutorialState.Completed, Tutorial.InstanceReadonly.GetState(TutorialId.TalesTimepress));
        App.Until(() => Tales.InstanceReadonly.GetProgress(hurry)!.Started);
    }

    /// <summary>The player opens a new tale so quickly that the first items for it are still flying.</summary>
    [Fact]
    public void TutorialAboutTimedActionsStartsWhileItemsFly()
    {
        _sample.AddUrgentTask();
        _game.RestartLater(Duration.Zero, wallet => wallet.level = _sample.Tale.level);
        App.Until(() => World.ActiveTale != null && DropSystem.Active);
        new ForgetTutorial { id = TutorialId.TalesTimepress }.Run();
        App.Click(MainScreen.Instance!.Part<TaleButton>().Target);
        App.Until(() => TutorialSystem.active, 5);
    }

    /// <summary>Timed actions have no deadline before their tutorial. If the player skips it, the tale stays open, and their time starts at once.</summary>
    [Fact]
    public void SkippedTutorialStartsTheTimeOfTimedActions()
    {
        var hurry = _sample.AddUrgentTask();
        _game.RestartLater(Duration.Zero, wallet => wallet.level = _sample.Tale.level);
        App.Until(() => World.ActiveTale != null);
        new ForgetTutorial { id = TutorialId.TalesTimepress }.Run();
        App.Click(MainScreen.Instance!.Part<TaleButton>().Target);
        App.Until(() => TutorialBehaviour.Instance.SkipButton.Object.IsLive);
        Assert.True(Tales.InstanceReadonly.GetProgress(hurry)!.finishTime.IsNull);
        App.Click(TutorialBehaviour.Instance.SkipButton.Rect);
        App.Until(() => Tales.InstanceReadonly.GetProgress(hurry)!.finishTime.IsActive);
        Assert.NotNull(Book);
    }

    /// <summary>While the player is praised for an answer, the tale is open only for a moment. The tutorial about timed actions must start later.</summary>
    [Fact]
    public void PraiseDoesntEndTheTutorialAboutTimedActions()
    {
        _sample.AddUrgentTask();
        _game.RestartLater(Duration.Zero, wallet => wallet.level = _sample.Tale.level);
        App.Until(() => World.ActiveTale != null);
        App.Advance(1);
        foreach (var id in (TutorialId[])[TutorialId.TalesGoodChoice, TutorialId.TalesTimepress])
            new ForgetTutorial { id = id }.Run();
        new TutorialPlayer(App).PlayToEnd(TalesGoodChoiceTutorial.Start());
        Assert.Equal((false, true), (TutorialSystem.active, Tutorial.InstanceReadonly.CanStart(TutorialId.TalesTimepress)));
    }

    /// <summary>The player has clicked something just before the first tutorial about tales begins, and its screen opens only now.</summary>
    [Fact]
    public void FirstTutorialAboutTalesClosesAScreenThatOpensLate()
    {
        _sample.Tale.startScenario = null;
        _game.RestartLater(Duration.Zero, wallet => wallet.level = _sample.Tale.level);
        App.Until(() => World.ActiveTale != null);
        App.Advance(1);
        new ForgetTutorial { id = TutorialId.TalesOpenTutorial }.Run();
        App.Click(MainScreen.Instance!.Part<TaleButton>().Target);
        App.Until(() => TutorialSystem.active);
        App.Await(ScreenController.Screen<StoryScreen>().Show());
        new TutorialPlayer(App).PlayUntil(() => !TutorialSystem.active);
        Assert.Equal(TutorialState.Completed, Tutorial.InstanceReadonly.GetState(TutorialId.TalesOpenTutorial));
    }

    /// <summary>The player has opened the journal before the objects that follow the first action have appeared and the tutorial begins.</summary>
    [Fact]
    public void TutorialAboutLettersClosesTheJournal()
    {
        _sample.Tale.startScenario = null;
        _game.RestartLater(Duration.Zero, wallet => wallet.level = _sample.Tale.level);
        App.Until(() => World.ActiveTale != null);
        App.Advance(1);
        new ForgetTutorial { id = TutorialId.TalesTipTutorial }.Run();
        App.Await(ScreenController.Screen<StoryScreen>().Show());
        App.Await(World.CompleteAction(_sample.Ask));
        Assert.True(TutorialSystem.active);
        new TutorialPlayer(App).PlayUntil(() => !TutorialSystem.active);
        Assert.Equal(TutorialState.Completed, Tutorial.InstanceReadonly.GetState(TutorialId.TalesTipTutorial));
    }

    /// <summary>The journal opens above the black screen at the start of a tale. If it stayed open, the player couldn't return to the farm.</summary>
    [Fact]
    public void ScreenAboveTheBlackScreenClosesWithIt()
    {
        _game.RestartLater(Duration.Zero, wallet => wallet.level = _sample.Tale.level);
        App.Until(() => ScreenController.Instance.Peek() is BlackScreen);
        var journal = App.Await(ScreenController.Screen<StoryScreen>().Show());
        App.Until(() => Scenario.Active.Count > 0);
        Assert.False(journal.opened);
    }

    /// <summary>At the start of this tale, the screen is black for a moment. The player keeps clicking at the position of the boat to the expedition.</summary>
    [Fact]
    public void ClicksDuringTheFirstScenarioOfATaleDontLeaveTheFarm()
    {
        _sample.Tale.enabled = false;
        _game.RestartLater(Duration.Zero, wallet => wallet.level = 16);
        var boat = App.Center(MainScreen.Instance!.Object.GetBelow<Gui.Games.JourneyButton>()!.Target);
        _sample.Tale.enabled = true;
        _game.RestartLater(Duration.Zero);
        App.Until(() => ScreenController.Instance.Peek() is BlackScreen);
        App.Until(() =>
        {
            App.Stall(() => App.Click(boat));
            return Scenario.IsLetterboxActive || TutorialSystem.active;
        });
        App.Advance(1);
        Assert.True(WorldController.Instance!.IsAtHome);
    }

    /// <summary>The camera first moves to what the question is about. In the meantime, the player keeps clicking the boat to the expedition.</summary>
    [Fact]
    public void ClicksBeforeAQuestionOfATaleDontLeaveTheFarm()
    {
        var asked = _sample.Ask;
        (_sample.Tale.startScenario, asked.choiceEnabled, asked.choiceData) = (null, true, new());
        _game.RestartLater(Duration.Zero, wallet => wallet.level = 16);
        App.Until(() => World.ActiveTale != null);
        App.Advance(1);
        WorldController.Instance!.CameraController.SetCameraPosition(HomeScene.StartPosition);
        var boat = App.Center(MainScreen.Instance!.Object.GetBelow<Gui.Games.JourneyButton>()!.Target);
        World.CompleteAction(asked).Forget();
        App.Until(() =>
        {
            App.Click(boat);
            return ScreenController.Instance.Peek() is TaleChoiceScreen;
        });
        App.Advance(1);
        Assert.True(WorldController.Instance.IsAtHome);
    }

    /// <summary>The academy is locked until the player has completed the sample tale. A click on the academy leads to the tale.</summary>
    /// <param name="level">The player's level. The tale starts at level 5.</param>
    /// <param name="screen">The type of the screen that opens.</param>
    [Theory]
    [InlineData(12, typeof(TaleScreen))]
    [InlineData(4, typeof(UnlockTalesScreen))]
    public void AcademyLeadsToItsTale(int level, Type screen)
    {
        _sample.Tale.startScenario = null;
        _sample.AcademyLot.requiredTale = new(_sample.Tale);
        _game.RestartLater(Duration.Zero, wallet => wallet.level = level, people: 300, build: city => city.lastDistrict = 1);
        App.Until(() => World.ActiveTale != null == level > 4);
        App.Advance(1);
        GameScenePlayerCity.Get()!.GetSlot<AcademyEntityBehaviour>()!.Tap();
        App.Until(() => ScreenController.Instance.Peek()!.GetType() == screen);
    }

    /// <summary>One object of the tale has a model that doesn't exist. The farm and the rest of the tale must still load.</summary>
    [Fact]
    public void MissingModelOfATaleAffectsNothingElse()
    {
        (_sample.Gate.view.guid, _sample.Tale.startScenario) = ("nobodyMadeIt", null);
        App.ExpectErrors(() =>
        {
            _game.RestartLater(Duration.Zero, wallet => wallet.level = _sample.Tale.level);
            App.Until(() => World.ActiveTale != null);
        });
        Assert.Equal("reeds1 boat", Seen);
    }

    /// <summary>If the tale continued, it could remove the object that the previewed step is using.</summary>
    [Fact]
    public void TaleWaitsWhileAStepIsPreviewed()
    {
        _sample.Tale.startScenario = null;
        _game.RestartLater(Duration.Zero, wallet => wallet.level = _sample.Tale.level);
        App.Until(() => World.ActiveTale != null);
        var boat = _sample.Tale.Entities.Single(thing => thing.view.guid == "boat");
        var hide = new SetEntityActiveStepData
        {
            fileId = (FileId)1,
            entityType = PlayAnimationStepData.EntityType.TaleEntity,
            taleEntity = boat,
            active = false
        };
        new ScenarioData { elements = [hide] }.Init();

        var trying = ScenarioPreview.Play(hide);
        App.Until(() => !World.GetEntity(boat)!.Object.Active);
        Assert.Throws<SharedLogicException>(() => App.Await(Complete()));
        App.Until(() => trying.IsCompleted);
        Assert.True(World.GetEntity(boat)!.Object.Active);
        App.Await(Complete());
        Assert.True(Tales.InstanceReadonly.IsComplete(_sample.Ask));

        async Task Complete() => await new Tales.CompleteTaleAction { action = _sample.Ask };
    }

    /// <summary>The tutorial shows sample numbers on the progress bar. The player skips it before its end.</summary>
    [Fact]
    public void SkippedTutorialRestoresTheTalesProgressBar()
    {
        _sample.AddUrgentTask();
        var chest = GameData.All<FixedChest>().First();
        _sample.Tale.rewards = [new() { amount = 2, reward = chest }, new() { amount = 4, reward = chest }, .. _sample.Tale.rewards];
        _game.RestartLater(Duration.Zero, wallet => wallet.level = _sample.Tale.level);
        App.Until(() => World.ActiveTale != null);
        App.Advance(1);
        new ForgetTutorial { id = TutorialId.TalesGoodChoice }.Run();
        TalesGoodChoiceTutorial.Start().Forget();
        // Each reward has its own tooltip.
        App.Until(() => Book?.progressView.Object.AllBelow<TaleRewardTooltip>().ToArray().Length == 3);
        App.Click(TutorialBehaviour.Instance.SkipButton.Rect);
        App.Until(() => !TutorialSystem.active);
        App.Advance(1);
        Assert.Null(Book!.progressView.Object.GetBelow<TaleRewardTooltip>());
        Assert.Contains(Book.progressView.Object.AllBelow<Label>().ToArray(), label => label.Text == "0/5");
    }

    /// <summary>Opens the tale after its first action, and waits until letters are flying. The player hasn't seen the tutorial about timed actions.</summary>
    /// <returns>The timed action of the tale.</returns>
    TimepressTaleActionData OpenWithFlyingLetters()
    {
        var task = _sample.AddUrgentTask();
        _game.RestartLater(Duration.Zero, wallet => wallet.level = _sample.Tale.level);
        App.Until(() => World.ActiveTale != null);
        App.Advance(1);
        App.Await(World.CompleteAction(_sample.Ask));
        new ForgetTutorial { id = TutorialId.TalesTimepress }.Run();
        App.Click(MainScreen.Instance!.Part<TaleButton>().Target);
        App.Until(() => Book is { OpenAnimationsDone.IsCompleted: false } && DropSystem.Active);
        App.Advance(.5f);
        return task;
    }

    /// <summary>Starts a tale with a timed action, whose time is already running.</summary>
    TimepressTaleActionData BeginUrgentTask()
    {
        var task = _sample.AddUrgentTask();
        _game.RestartLater(Duration.Zero, wallet => wallet.level = _sample.Tale.level);
        App.Until(() => World.ActiveTale != null);
        App.Await(new Tales.UpdateActions().WaitForServerApprove());
        _game.RestartLater(Duration.Zero);
        return task;
    }

    static TaleScreen? Book => ScreenController.Instance.GetTopScreen<TaleScreen>();

    static TimepressActionViewState Card => (TimepressActionViewState)Book!.GetTimepressView()!.State;

    static TerrainType Land => TerrainWorldComponent.Get()!.states.Single(state => state.container!.Active).type;

    /// <summary>A small tale that takes the place of one from the content until it is disposed.</summary>
    sealed class SampleTale : IDisposable
    {
        public const string GateView = "TaleTests.Gate";

        /// <summary>The original values of the tale's fields, which are restored at the end.</summary>
        readonly Dictionary<FieldInfo, object?> _before;

        public SampleTale()
        {
            _before = typeof(TaleData).GetFields()
                .Where(field => !field.IsStatic && !field.IsInitOnly)
                .ToDictionary(field => field, field => field.GetValue(Tale));
            Ask = Action(1, cost: 2);
            var measure = Action(2, cost: 3);
            measure.parents = [Ask];
            Gate = Thing(3, GateView, -6.4f, 10.6f);
            var reeds = Thing(4, "reeds1", -9.8f, 10.6f);
            (reeds.spawnType, reeds.destroyType) = (TaleEntityData.SpawnType.TaleActive, TaleEntityData.DestroyType.DontDestroy);
            var boat = Thing(5, "boat", -10.2f, 11.4f);
            (boat.spawnType, boat.spawnAction, boat.destroyType, boat.destroyAction) =
                (TaleEntityData.SpawnType.ActionActive, Ask, TaleEntityData.DestroyType.ActionComplete, Ask);
            var well = Thing(6, "oldWell", -11.4f, 6.9f);
            (well.spawnType, well.spawnAction) = (TaleEntityData.SpawnType.ActionComplete, Ask);

            var bench = Thing(10, "woodenBench", -8.2f, 8.5f);
            (bench.spawnType, bench.spawnAction, bench.destroyType) =
                (TaleEntityData.SpawnType.ActionComplete, measure, TaleEntityData.DestroyType.DontDestroy);

            (Tale.enabled, Tale.level, Tale.startScenario) = (true, 5, Scene(boat));
            (Tale.costItem, Tale.rewardItem) =
                (GameData.All<SpecialItemData>().Single(item => item.name == "silverCompass"), GlobalConfigs.Instance.items.ruby);
            Tale.startTaleReward = [ItemStack.SpecialItem(Tale.costItem, 3)];
            Tale.rewards = [new() { amount = 5, reward = GameData.All<FixedChest>().First() }];
            Tale.elements =
            [
                Ask, measure, Gate, reeds, boat, well, bench,
                Movement(7, "open", TaleAnimateData.TriggerType.ActionComplete, Ask),
                Movement(8, "stand", TaleAnimateData.TriggerType.TaleActive),
            ];
            Tale.Init();
        }

        public TaleData Tale { get; } = GlobalConfigs.Instance.tales.shallowWater!;
        public TaleEntityData Gate { get; }
        public DefaultTaleActionData Ask { get; }
        public CitySlotInstanceData AcademyLot { get; } = GameData.All<CitySlotInstanceData>().Single(lot => lot.name == "academy");

        /// <summary>The names of all animations that the gate has played.</summary>
        public string Movements => string.Join(' ', World.GetEntity(Gate)!.Object.GetBelow<GateMovements>()!.Played);

        public void Dispose()
        {
            foreach (var (field, value) in _before)
                field.SetValue(Tale, value);
            Tale.Init();
            AcademyLot.requiredTale = default;
        }

        /// <summary>Adds a timed action that gives one letter. Also removes the tale's first scenario, so that tests needn't wait for it.</summary>
        public TimepressTaleActionData AddUrgentTask()
        {
            var task = new TimepressTaleActionData
            {
                fileId = (FileId)9,
                complexity = 30,
                taleRewardItemAmount = 1,
                description = GlobalKeys.Yes,
                icon = new() { guid = "eric" }
            };
            (Tale.startScenario, Tale.elements) = (null, [.. Tale.elements, task]);
            Tale.Init();
            return task;
        }

        /// <summary>Adds a question to the end of the first action. Also removes the tale's first scenario, so that tests needn't wait for it.</summary>
        /// <param name="cost">The cost of the answer "yes", in compasses.</param>
        public void AddQuestion(int cost)
        {
            Tale.startScenario = null;
            (Ask.choiceEnabled, Ask.choiceData) = (true, new() { cost = [ItemStack.SpecialItem(Tale.costItem!, cost)], rewardAmount = 1 });
        }

        static DefaultTaleActionData Action(int id, int cost) =>
            new() { fileId = (FileId)id, costAmount = cost, description = GlobalKeys.Yes, icon = new() { guid = "eric" } };

        static TaleEntityData Thing(int id, string view, float x, float z) =>
            new() { fileId = (FileId)id, view = new() { guid = view }, position = new(x, 0, z), destroyType = TaleEntityData.DestroyType.TaleComplete };

        TaleAnimateData Movement(int id, string name, TaleAnimateData.TriggerType trigger, TaleActionData? action = null) =>
            new()
            {
                fileId = (FileId)id,
                entityType = TaleAnimateData.EntityType.TaleEntity,
                taleEntity = Gate,
                animName = name,
                triggerType = trigger,
                triggerAction = action
            };

        ScenarioData Scene(TaleEntityData boat)
        {
            var wait = new WaitStepData { fileId = (FileId)1, duration = 1 };
            var ring = new PlayAnimationStepData
            {
                fileId = (FileId)2,
                entityType = PlayAnimationStepData.EntityType.TaleEntity,
                taleEntity = Gate,
                animName = "ring",
                parents = [wait]
            };
            var leave = new SetEntityActiveStepData
            {
                fileId = (FileId)3,
                entityType = PlayAnimationStepData.EntityType.TaleEntity,
                taleEntity = boat,
                active = false,
                parents = [wait]
            };
            var words = new ShowSceneMessageStepData
            {
                fileId = (FileId)4,
                character = new() { value = GlobalConfigs.Instance.characters.ted },
                position = new(-7.7f, 0, 9),
                message = GlobalKeys.Yes,
                taleActionToShow = Ask,
                parents = [wait]
            };
            var scene = new ScenarioData { elements = [wait, ring, leave, words] };
            scene.Init();
            return scene;
        }
    }

    internal sealed class GateMovements : Component, IAnimation
    {
        public List<string> Played { get; } = [];

        public IEnumerable<string> StateNames => ["stand", "ring", "open"];

        public string? StateName => Played.LastOrDefault();

        [Template(SampleTale.GateView)]
        public static async Task<GateMovements> Create() => new() { Children = [await Engine.App.Assets.BuildAsync("riverGate")] };

        public void Play(string name, float time = 0, Action? done = null, float speed = 1) => Played.Add(name);

        public IAwaitable WaitForEnd() => AlwaysAwaitable.Instance;
    }
}
