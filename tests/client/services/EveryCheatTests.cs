using Cheats;
using Cheats.Widgets;
using Corvane.Gui.Events;
using Corvane.Gui.Games;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Clicks the buttons of most cheats and debug panels. Nothing may fail or stay locked.</summary>
/// <remarks>The client logs an error, which fails the test, if its profile differs from the server's after a request.</remarks>
public sealed class EveryCheatTests : GameTests
{
    /// <summary>The cheats that this test leaves out, because they throw exceptions, quit the game or close the connection.</summary>
    static readonly Type[] Breaking = [typeof(CrashlyticsCheats), typeof(LocalStorageCheats), typeof(DisconnectCheats)];

    public EveryCheatTests() : base(StartGame())
    {
        // The season needs a certain level, and the debug panel of the sorting yard needs the building.
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 20, build: BuildSortingYard);
        new FinishTutorials().Run();
    }

    [Fact]
    public void EachBlockOfTheConsoleCanBeUsed()
    {
        // The cheats of an event have most of their buttons only while it is running.
        BeginEvent<CoreEventPromoData>();
        ClickAll("Town week", new CoreEventCheats().Draw);
        ClickAll("Quests", QuestCheats.DebugGUI);
        BeginEvent<PlaneEventData>();
        var blocks = typeof(BaseCheatWidget).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(BaseCheatWidget)) && !type.IsAbstract).Except(Breaking);
        // The cheats for the clock come last, because they end the river race.
        foreach (var type in blocks.OrderBy(type => type == typeof(TimeCheats)))
            ClickAll(type.Name, ((BaseCheatWidget)Activator.CreateInstance(type)!).Draw);
    }

    [Fact]
    public void DebugPanelsOfTheFarmCanBeUsed()
    {
        ClickAll("Season", ((IDebugWidget)GameSceneSeasonPass.Get()!).DebugGUI);
        ClickAll("Spawner", Engine.App.Scenes.Find(GameDebug.SCENE_NAME)!.Get<TestSpawner>()!.DebugGUI);
        ClickAllOn<OrderBoardScreen>(() => ScreenController.Screen<OrderBoardScreen>().Show());
    }

    [Fact]
    public void DebugPanelOfTheSortingYardCanBeUsed()
    {
        // The screen closes after each click. When it opens again, it usually starts a new round, which costs energy.
        Give(ItemStack.Currency(CurrencyType.BlastEnergy, 20));
        ClickAllOn<BlastEcoScreen>(() => ScreenController.Screen<BlastEcoScreen>().Show(Blast.InstanceReadonly.level!));
    }

    [Fact]
    public void DebugPanelOfTheGreatSortCanBeUsed()
    {
        BeginEvent<BlastEventData>();
        Give(GameData.All<BlastEventData>().First().eventCurrencyCost.WithAmount(20));
        ClickAllOn<BlastEventScreen>(async () =>
        {
            var promo = PromoSystem.GameEvents.OfType<BlastEventPromoBehaviour>().Single();
            var round = await promo.Send(new Promotions.StartMinigame { data = promo.Data });
            await ScreenController.Screen<BlastEventScreen>().Show((promo, round));
        });
    }

    [Fact]
    public void DebugPanelOfTheDigCanBeUsed() => ClickAllOnEvent<GoldDiggerEventData, GoldDiggerMainScreen>();

    [Fact]
    public void DebugPanelOfTheExpeditionCanBeUsed() => ClickAllOnEvent<ExpeditionEventData, ExpeditionEventMainScreen>();

    [Fact]
    public void DebugPanelOfTheRiverRaceCanBeUsed() => ClickAllOnEvent<PlaneEventData, MinigamesMainScreen>();

    static StartedGame StartGame() => new(frameTime: .1f, prepare: () => AppVersion.App.IsCheats = true) { Ending = ResetSettings };

    /// <summary>Resets the settings outside the profile that this test and its cheats have changed. Otherwise, they would affect later tests.</summary>
    static void ResetSettings()
    {
        AppVersion.App.IsCheats = PlaneMiniGameScreen.showSystemInfo = false;
        Locale.SetLocale(GlobalConfigs.Instance.defaultLocale!);
    }

    static void BuildSortingYard(PlayerCity city) => city.slots[BlastData.Instance.needCitySlot]!.BuildInitial(1);

    /// <summary>Begins an event, and clicks all buttons of the debug panel on its main screen.</summary>
    void ClickAllOnEvent<TEvent, TScreen>() where TEvent : EventData where TScreen : UIScreen
    {
        BeginEvent<TEvent>();
        ClickAllOn<TScreen>(() => PromoSystem.GameEvents.Single(promo => promo.Data is TEvent).ShowScreen());
        // Waits until all rewards have reached their counters.
        App.Advance(6);
    }

    void Give(ItemStack stack) => App.Await(new Cheat.Award { values = [stack] }.WaitForServerApprove());

    /// <summary>Enables only the events of this type, for players of any level. Then moves the clock to one hour after the event's start.</summary>
    void BeginEvent<T>() where T : EventData
    {
        foreach (var data in GameData.All<EventData>())
            (data.enabled.settingsEnabled, data.level) = (data is T, 1);
        Game.GoTo(GameData.All<T>().First().NearestSchedule.startTime + Duration.Hours(1));
        PromoSystem.Init();
        App.Until(() => PromoSystem.GameEvents.Any(promo => promo is { Data: T, Progress: not null }));
        ReturnToMainScreen();
    }

    /// <summary>Clicks all buttons of a debug panel.</summary>
    void ClickAll(string name, Action<DebugGui> draw) => new DebugPanelPlayer(App, name, draw).ClickAll(prepare: () => { }, ReturnToMainScreen);

    /// <summary>Clicks all buttons of the debug panel that belongs to a screen. Opens the screen again whenever a click has closed it.</summary>
    void ClickAllOn<T>(Func<Task> open) where T : UIScreen
    {
        new DebugPanelPlayer(App, typeof(T).Name, Draw).ClickAll(OpenScreen, ReturnToMainScreen);

        void Draw(DebugGui gui)
        {
            if (Top is T)
                Top.Object.GetBelow<IDebugWidget>()?.DebugGUI(gui);
        }

        void OpenScreen()
        {
            if (Top is T)
                return;
            ReturnToMainScreen();
            App.Await(open());
            App.Until(() => Top is T { Locked: false });
        }
    }

    /// <summary>Closes everything that has opened, and waits until the server has responded to all requests.</summary>
    void ReturnToMainScreen()
    {
        // Screens and message boxes can open a little later than the click.
        App.Advance(1);
        if (Engine.App.Scenes.Persistent.Get<NativeDialog>() is { } question)
            ClickAndWait(question.Buttons[0].Rect);
        while (App.PanelButtons.Contains("Close"))
            App.ClickPanel("Close");
        // Ends the tutorials that a new level or a new day has started. A locked screen may still be about to start one.
        App.Until(() => !Top.Locked || TutorialSystem.active, 10);
        App.Await(TutorialSystem.Clear());
        // Only the response to a request shows whether client and server still have the same profile.
        App.Until(() => Connection.Current is { RequestsCount: 0 } && !ScreenController.Instance.InTransition);
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Until(() => !ScreenController.Instance.IsBusy);
    }
}
