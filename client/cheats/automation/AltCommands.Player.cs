using Cheats.Widgets;
using Corvane.Shell;

namespace Cheats;

// Commands that give the player something.
public static partial class AltCommands
{
    /// <summary>Raises the player to this level, by giving the missing experience.</summary>
    [AltVorn("Add level")]
    public static void LevelUp(int level) => AwardExperience(LevelCheats.GetNeedExpToLevel(level), "Add level", level);

    [AltVorn("Add XP")]
    public static void AddExperience(int experience) => AwardExperience(experience, "Add XP", experience);

    [AltVorn("Add money")]
    public static void AddMoney(int amount) => Send(new Cheat.Award { values = [ItemStack.Money(amount)] }, "Add money", amount);

    [AltVorn("Add cash")]
    public static void AddCash(int amount) => Send(new Cheat.Award { values = [ItemStack.Cash(amount)] }, "Add cash", amount);

    [AltVorn("Add population")]
    public static void AddPopulation(int amount) => Send(new Cheat.AddPopulation { value = amount }, "Add population", amount);

    [AltVorn("Add prosperity")]
    public static void AddProsperity(int amount) => Send(new Cheat.AddProsperity { value = amount }, "Add prosperity", amount);

    /// <param name="itemId">The item's id in the game data, which is a number. If it isn't one, the call fails.</param>
    [AltVorn("Drop item")]
    public static void DropItem(string itemId, int amount)
    {
        var item = GameData.Get<GameItem>(Enum.Parse<ItemId>(itemId))!;
        StartAndLog("Drop item", $"{itemId}: {amount}", () => DropItemsCheats.AddItem(item, amount));
    }

    /// <summary>Gives the player experience, and then opens the screens for new levels. The message and the amount are for the log.</summary>
    static void AwardExperience(int experience, string message, int amount) => Start(async () =>
    {
        await new Cheat.Award { values = [ItemStack.Experience(experience)] };
        Log(message, $"{amount}");
        AutoScreenSystem.TryShowScreens().Forget();
    });
}
