using Cheats;
using Cheats.Widgets;
using Corvane.Gui.Events;
using Corvane.Gui.Games;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Whatever developers press, the game goes on: nothing fails, nothing stays locked, and both sides have the same player.</summary>
public sealed class EveryCheatTests : GameTests
{
    /// <summary>They let the game fail, or end it. <see cref="CheatPanelTests"/> tries them.</summary>
    static readonly Type[] Breaking = [typeof(CrashlyticsCheats), typeof(LocalStorageCheats), typeof(DisconnectCheats)];

    public EveryCheatTests() : base(new(frameTime: .1f, prepare: () => AppVersion.App.IsCheats = true) { Ending = () => AppVersion.App.IsCheats = false })
    {
        Game.RestartLater(Duration.Zero, wallet => wallet.level = 20, build: city => city.slots[BlastData.Instance.needCitySlot]!.BuildInitial(1));
        new FinishTutorials().Run();
    }

    [Fact]
    public void EachBlockOfTheCheatPanelCanBeUsed()
    {
        Begin<CoreEventPromoData>();
        PressAll("Town week", new CoreEventCheats().Draw);
        PressAll("Quests", QuestCheats.DebugGUI);
        Begin<PlaneEventData>();
        var blocks = typeof(BaseCheatWidget).Assembly.GetTypes().Where(type => type.IsSubclassOf(typeof(BaseCheatWidget)) && !type.IsAbstract).Except(Breaking);
        // The event ends when time flies.
        foreach (var type in blocks.OrderBy(type => type == typeof(TimeCheats)))
            PressAll(type.Name, ((BaseCheatWidget)Activator.CreateInstance(type)!).Draw);
    }

    [Fact]
    public void EachPanelOfAScreenCanBeUsed()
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
        // Last, as it brings chests that open by themselves.
        Begin<PlaneEventData>();
        PressAll<MinigamesMainScreen>(ShowEvent<PlaneEventData>);
        // What was won still flies.
        App.Advance(6);
    }

    static Task ShowEvent<T>() where T : EventData => PromoSystem.GameEvents.Single(promo => promo.Data is T).ShowScreen();

    void Give(ItemStack stack) => App.Await(new Cheat.Award { values = [stack] }.WaitForServerApprove());

    /// <summary>That event alone, from its first hour on.</summary>
    void Begin<T>() where T : EventData
    {
        foreach (var data in GameData.All<EventData>())
            (data.enabled.settingsEnabled, data.level) = (data is T, 1);
        Game.GoTo(GameData.All<T>().First().NearestSchedule.startTime + Duration.Hours(1));
        PromoSystem.Init();
        App.Until(() => PromoSystem.GameEvents.Any(promo => promo is { Data: T, Progress: not null }));
        GoOn();
    }

    void PressAll<T>(Func<Task> open) where T : UIScreen => PressAll(typeof(T).Name, gui => (Top is T ? Top.Object.GetBelow<IDebugWidget>() : null)?.DebugGUI(gui), () =>
    {
        if (Top is T)
            return;
        GoOn();
        App.Await(open());
        App.Until(() => Top is T { Locked: false });
    });

    /// <summary>Draws something alone, and presses all that it has, also what appears only then.</summary>
    /// <param name="name">For the failure.</param>
    /// <param name="draw">What is tried.</param>
    /// <param name="prepare">Done before each press.</param>
    void PressAll(string name, Action<DebugGui> draw, Action? prepare = null)
    {
        using var panel = Engine.App.Debug.Add(name, draw, screen => new(new(0, 0, screen.X, screen.Y)));
        var pressed = new HashSet<(string, int)>();
        while (true)
        {
            prepare?.Invoke();
            App.Frames(3);
            var texts = App.PanelButtons;
            // The very first one opens the console itself.
            int next = Enumerable.Range(1, texts.Count - 1).FirstOrDefault(i => pressed.Add((texts[i], texts.Take(i).Count(text => text == texts[i]))));
            if (next == 0)
                return;
            try
            {
                App.ClickPanel(next);
                // A title folds its block.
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

    /// <summary>Each button of a window that has opened, and the last thing that each of its pages gives.</summary>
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

    /// <summary>Closes what has opened, and waits for the server.</summary>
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
        // A new level and a new day bring lessons.
        App.Until(() => !Top.Locked || TutorialSystem.active, 10);
        App.Await(TutorialSystem.Clear());
        App.Until(() => Connection.Current is { RequestsCount: 0 } && !ScreenController.Instance.InTransition);
        App.Await(ScreenController.Instance.CloseAllScreens());
        App.Until(() => !ScreenController.Instance.IsBusy);
    }
}
