/*
 * Calls the static AltCommands directly and checks their effect on the profile, the world and two
 * mini-games. Commands that change the profile send requests, so the tests wait until none is
 * outstanding or until the expected screen appears before they compare. The mini-game tests first
 * call Begin, which makes the event run; only then can Race or Sort find it.
 */
using Cheats;
using Corvane.Gui.Games;
using Corvane.Modules;

namespace Corvane.Client.Tests;

/// <summary>Tests the commands with which automated tests control a running game.</summary>
public sealed class AltCommandTests : GameTests
{
    /// <summary>
    /// The cheat flag is set before the game starts and cleared at the end, because it belongs to
    /// the process and not to one game.
    /// </summary>
    public AltCommandTests() : base(new(frameTime: .1f, prepare: () => AppVersion.App.IsCheats = true) { Ending = () => AppVersion.App.IsCheats = false }) { }

    static Inventory Wallet => Inventory.InstanceReadonly;

    [Fact]
    public void CommandsChangeWalletPopulationAndClock()
    {
        int money = Wallet.money, cash = Wallet.cash, people = PlayerCity.InstanceReadonly.population;
        var apple = GameData.All<ItemData>().First();
        int apples = Wallet.Count(ItemStack.Item(apple, 1));
        AltCommands.AddMoney(70);
        AltCommands.AddCash(7);
        AltCommands.AddPopulation(5);
        AltCommands.AdvanceTime(90);
        // The command takes the item id as text. Text that isn't a number, such as "an apple"
        // below, must cause an ArgumentException.
        AltCommands.DropItem($"{(int)apple.itemId}", 3);
        AltCommands.SetLocale("Rus");
        App.Until(() => Connection.Current!.RequestsCount == 0);
        Assert.Equal((money + 70, cash + 7, people + 5), (Wallet.money, Wallet.cash, PlayerCity.InstanceReadonly.population));
        // The 90 passed to AdvanceTime counts minutes, and the clock had no offset before.
        Assert.Equal(
            (Duration.Minutes(90), apples + 3, "Rus"),
            (Status.InstanceReadonly.timeDiff, Wallet.Count(ItemStack.Item(apple, 1)), Locale.current!.isoCode));

        AltCommands.LevelUp(3);
        App.Until(() => Top is LevelUpScreen);
        AltCommands.SetLocale("Eng");
        App.Until(() => Locale.current!.isoCode == "Eng");
        Assert.Throws<ArgumentException>(() => AltCommands.DropItem("an apple", 1));
    }

    [Fact]
    public void CommandsReturnPositionsInTheWorld()
    {
        var field = WorldController.Instance!.Home!.PlayerMap.PlayerEntities.First();
        var cell = AltCommands.GetCellPosition((int)field.SceneId)!.Value;
        Assert.Equal((field.RectInt.x, field.RectInt.y), (cell.x, cell.y));
        // An id that no entity has gives null instead of an exception.
        Assert.Null(AltCommands.GetCellPosition(int.MaxValue));
        var (x, y, z) = AltCommands.CellToWorldPosition(cell.x, cell.y);
        AltCommands.MoveCameraTo(x, y, z);
        App.Advance(2);
        var middle = AltCommands.GetScreenPosition(cell.x, cell.y);
        // The camera has moved to this cell, so the cell must appear near (640, 360), with 40 to
        // spare on each side.
        Assert.InRange(middle.x, 600, 680);
        Assert.InRange(middle.y, 320, 400);
        // A refusal comes back as text, not as an exception, so callers must check the returned
        // string.
        Assert.Equal("ERROR: admin screen is not allowed :(", AltCommands.SetServer("Home"));
        string[] help = AltCommands.Help();
        // The exact count fails as soon as Help gains or loses a line, and must then be adjusted.
        Assert.Equal(32, help.Length);
        Assert.Contains(
            "callStaticMethod('Cheats.AltCommands', 'AddMoney', 'some System.Int32', 'System.Int32', assembly='Corvane') # Add money example",
            help);
    }

    [Fact]
    public void CommandsPlayTheRiverRace()
    {
        Begin<PlaneEventData>();
        // Resetting first makes the total exactly 3, whatever number of lives the event begins
        // with.
        AltCommands.ResetMiniGameLives();
        AltCommands.AddMiniGameLives(3);
        App.Until(() => Race.Life.amount == 3 && Connection.Current!.RequestsCount == 0);
        AltCommands.StartMiniGamePlaneLevel(seed: 7, level: 2, stage: 1);
        App.Until(() => Top is PlaneMiniGameScreen { IsWaiting: true });
        AltCommands.SetBoostersPlaneMiniGame(0);
        AltCommands.CompletePlaneMiniGameLevel(20);
        App.Until(() => Top is PlaneMiniGameWinScreen);
    }

    [Fact]
    public void CommandsPlayTheGreatSort()
    {
        Begin<BlastEventData>();
        // Neither combination may open a level.
        AltCommands.StartMiniGameBlastLevel(0, complexity: 3);
        AltCommands.StartMiniGameBlastLevel(1000, complexity: 0);
        App.Advance(1);
        Assert.IsNotType<BlastEventScreen>(Top);

        // The command's numbers match these indices: complexity 2 is levelPoolSettings[2] and
        // level 1 is levels[1], so both count from zero.
        var level = Sort.Data.levelPoolData!.levelPoolSettings[2].levels[1].levelData!;
        AltCommands.StartMiniGameBlastLevel(1, complexity: 2);
        App.Until(() => Top is BlastEventScreen { Level: { } shown } && level.Equals(shown.data));
        // A negative number of moves must not win the level, while 4 moves must.
        AltCommands.CompleteBlastMiniGameLevel(-1);
        App.Advance(1);
        Assert.False(Sort.Progress!.blastLevel!.IsWon);
        AltCommands.CompleteBlastMiniGameLevel(4);
        App.Until(() => Sort.Progress!.blastLevel is { IsWon: true, moves: 4 } || Top is BlastEventWinScreen);
    }

    static PlaneEventPromoBehaviour Race => PromoSystem.GameEvents.OfType<PlaneEventPromoBehaviour>().Single();
    static BlastEventPromoBehaviour Sort => PromoSystem.GameEvents.OfType<BlastEventPromoBehaviour>().Single();

    /// <summary>
    /// Enables the first event of this type from level 1 and moves the clock to an hour after its
    /// start. Init comes after these changes so that it sees them, and the wait ends only when the
    /// event has its progress.
    /// </summary>
    void Begin<T>() where T : EventData
    {
        var data = GameData.All<T>().First();
        (data.enabled.settingsEnabled, data.level) = (true, 1);
        Game.GoTo(data.NearestSchedule.startTime + Duration.Hours(1));
        PromoSystem.Init();
        App.Until(() => PromoSystem.GameEvents.Any(promo => promo is { Data: T, Progress: not null }));
        new FinishTutorials().Run();
    }
}
