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

    public EveryCheatTests() : base(new(frameTime: .1f, prepare: () => AppVersion.App.IsCheats = true)
    {
        // Otherwise, what the cheats have changed would affect later tests.
        Ending = () =>
        {
            AppVersion.App.IsCheats = PlaneMiniGameScreen.showSystemInfo = false;
            Locale.SetLocale(GlobalConfigs.Instance.defaultLocale!);
        }
    })
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 20, build: city => city.slots[BlastData.Instance.needCitySlot]!.BuildInitial(1));
        new FinishTutorials().Run();
    }

    [Fact]
    public void EachBlockOfTheConsoleCanBeUsed()
    {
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

    /// <summary>Begins an event, and clicks all buttons of the debug panel on its main screen.</summary>
    void ClickAllOnEvent<TEvent, TScreen>() where TEvent : EventData where TScreen : UIScreen
    {
        BeginEvent<TEvent>();
        ClickAllOn<TScreen>(() => PromoSystem.GameEvents.Single(promo => promo.Data is TEvent).ShowScreen());
        // Waits until all rewards have reached their counters.
        App.Advance(6);
    }

    void Give(ItemStack stack) => App.Await(new Cheat.Award { values = [stack] }.WaitForServerApprove());

    /// <summary>Disables all events except those of this type, and moves the clock to one hour after the event's start.</summary>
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
        App.Advance(1);
        if (Engine.App.Scenes.Persistent.Get<NativeDialog>() is { } question)
            ClickAndWait(question.Buttons[0].Rect);
        while (App.PanelButtons.Contains("Close"))
            App.ClickPanel("Close");
        // Ends the tutorials that a new level or a new day has started.
        App.Until(() => !Top.Locked || TutorialSystem.active, 10);
        App.Await(TutorialSystem.Clear());
        App.Until(() => Connection.Current is { RequestsCount: 0 } && !ScreenController.Instance.InTransition);
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Until(() => !ScreenController.Instance.IsBusy);
    }
}
