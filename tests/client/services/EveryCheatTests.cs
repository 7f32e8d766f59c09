using Cheats;
using Cheats.Widgets;
using Corvane.Gui.Events;
using Corvane.Gui.Games;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Clicks the buttons of most cheats and debug panels. Nothing may fail or stay locked, and client and server must end with equal profiles.</summary>
public sealed class EveryCheatTests : GameTests
{
    /// <summary>The cheats that this test leaves out, because they throw exceptions, quit the game or close the connection.</summary>
    static readonly Type[] Breaking = [typeof(CrashlyticsCheats), typeof(LocalStorageCheats), typeof(DisconnectCheats)];

    public EveryCheatTests() : base(new(frameTime: .1f, prepare: () => AppVersion.App.IsCheats = true)
    {
        // The console has switched on the data of the river race, which would stay visible in all later tests.
        Ending = () => AppVersion.App.IsCheats = PlaneMiniGameScreen.showSystemInfo = false
    })
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 20, build: city => city.slots[BlastData.Instance.needCitySlot]!.BuildInitial(1));
        new FinishTutorials().Run();
    }

    [Fact]
    public void EachBlockOfTheConsoleCanBeUsed()
    {
        Begin<CoreEventPromoData>();
        PressAll("Town week", new CoreEventCheats().Draw);
        PressAll("Quests", QuestCheats.DebugGUI);
        Begin<PlaneEventData>();
        var blocks = typeof(BaseCheatWidget).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(BaseCheatWidget)) && !type.IsAbstract).Except(Breaking);
        // The cheats for the clock come last, because they end the river race.
        foreach (var type in blocks.OrderBy(type => type == typeof(TimeCheats)))
            PressAll(type.Name, ((BaseCheatWidget)Activator.CreateInstance(type)!).Draw);
    }

    [Fact]
    public void EachDebugPanelOfAScreenCanBeUsed()
    {
        PressAll("Season", ((IDebugWidget)GameSceneSeasonPass.Get()!).DebugGUI);
        PressAll("Spawner", Engine.App.Scenes.Find(GameDebug.SCENE_NAME)!.Get<TestSpawner>()!.DebugGUI);
        PressAll<OrderBoardScreen>(() => ScreenController.Screen<OrderBoardScreen>().Show());
        Give(ItemStack.Currency(CurrencyType.BlastEnergy, 20));
        PressAll<BlastEcoScreen>(() => ScreenController.Screen<BlastEcoScreen>().Show(Blast.InstanceReadonly.level!));
        Begin<GoldDiggerEventData>();
        PressAll<GoldDiggerMainScreen>(ShowEvent<GoldDiggerEventData>);
        Begin<BlastEventData>();
        Give(GameData.All<BlastEventData>().First().eventCurrencyCost.WithAmount(20));
        PressAll<BlastEventScreen>(async () =>
        {
            var promo = PromoSystem.GameEvents.OfType<BlastEventPromoBehaviour>().Single();
            await ScreenController.Screen<BlastEventScreen>().Show((promo, await promo.Send(new Promotions.StartMinigame { data = promo.Data })));
        });
        Begin<ExpeditionEventData>();
        PressAll<ExpeditionEventMainScreen>(ShowEvent<ExpeditionEventData>);
        // The river race comes last, because it gives the player chests, which would open automatically during the other checks.
        Begin<PlaneEventData>();
        PressAll<MinigamesMainScreen>(ShowEvent<PlaneEventData>);
        // Waits until all rewards have reached their counters.
        App.Advance(6);
    }

    static Task ShowEvent<T>() where T : EventData => PromoSystem.GameEvents.Single(promo => promo.Data is T).ShowScreen();

    void Give(ItemStack stack) => App.Await(new Cheat.Award { values = [stack] }.WaitForServerApprove());

    /// <summary>Disables all events except those of this type, and moves the clock to one hour after the event's start.</summary>
    void Begin<T>() where T : EventData
    {
        foreach (var data in GameData.All<EventData>())
            (data.enabled.settingsEnabled, data.level) = (data is T, 1);
        Game.GoTo(GameData.All<T>().First().NearestSchedule.startTime + Duration.Hours(1));
        PromoSystem.Init();
        App.Until(() => PromoSystem.GameEvents.Any(promo => promo is { Data: T, Progress: not null }));
        GoOn();
    }

    void PressAll<T>(Func<Task> open) where T : UIScreen =>
        PressAll(typeof(T).Name, gui => (Top is T ? Top.Object.GetBelow<IDebugWidget>() : null)?.DebugGUI(gui), () =>
        {
            if (Top is T)
                return;
            GoOn();
            App.Await(open());
            App.Until(() => Top is T { Locked: false });
        });

    /// <summary>Shows a debug panel, and clicks all its buttons, including those that appear only after other clicks.</summary>
    /// <param name="name">The title of the panel.</param>
    /// <param name="draw">Draws the panel.</param>
    /// <param name="prepare">A callback that runs before each click, or null.</param>
    void PressAll(string name, Action<DebugGui> draw, Action? prepare = null)
    {
        using var panel = Engine.App.Debug.Add(name, draw, screen => new(new(0, 0, screen.X, screen.Y)));
        var pressed = new HashSet<(string, int)>();
        while (true)
        {
            prepare?.Invoke();
            App.Frames(3);
            var texts = App.PanelButtons;
            // Skips the first button, which opens the console itself.
            int next = Enumerable.Range(1, texts.Count - 1).FirstOrDefault(i => pressed.Add((texts[i], texts.Take(i).Count(text => text == texts[i]))));
            if (next == 0)
                return;
            try
            {
                App.ClickPanel(next);
                // The button was the title of a group of cheats, which closes the group. Another click opens it again.
                if (next == 1 && App.PanelButtons.Count == 2 && texts.Count > 2)
                    App.ClickPanel(next);
                PressWindow(texts);
                GoOn();
            }
            catch (Exception failure)
            {
                throw new InvalidOperationException($"{name}, {texts[next]}, before {Top.GetType().Name}: {failure.Message}", failure);
            }
        }
    }

    /// <summary>If a window has opened, clicks each of its buttons. If that reveals a button "Drop", "Build" or "Remove", clicks it, too.</summary>
    /// <param name="before">The texts of the buttons that were there before the window opened.</param>
    void PressWindow(IReadOnlyList<string> before)
    {
        App.Frames(3);
        if (!App.PanelButtons.Contains("Close"))
            return;
        foreach (string text in App.PanelButtons.Except([.. before, "Close"]).ToList())
            foreach (string button in (string[])[text, "Drop", "Build", "Remove"])
                if (App.PanelButtons.Contains(button))
                {
                    App.ClickPanel(button);
                    App.Advance(.5f);
                }
    }

    /// <summary>Closes everything that has opened, and waits until the server has responded to all requests.</summary>
    void GoOn()
    {
        App.Advance(1);
        if (Engine.App.Scenes.Persistent.Get<NativeDialog>() is { } question)
        {
            App.Click(question.Buttons[0].Rect);
            App.Advance(1);
        }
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
