using Cheats.Widgets;
using Corvane.Shell;

namespace Cheats;

// Automated tests (AltVorn) call these commands by name to give the player something. Help shows the text in the attribute, the log the one in the method.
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

    /// <param name="itemId">The item's id in the game data, as a number. Other texts throw an exception.</param>
    [AltVorn("Drop item")]
    public static void DropItem(string itemId, int amount)
    {
        var item = GameData.Get<GameItem>(Enum.Parse<ItemId>(itemId))!;
        StartAndLog("Drop item", $"{itemId}: {amount}", () => DropItemsCheats.AddItem(item, amount));
    }

    /// <summary>Gives the player experience, logs the message with a number, and then opens the screens for new levels.</summary>
    static void AwardExperience(int experience, string message, int loggedNumber) => Start(async () =>
    {
        await new Cheat.Award { values = [ItemStack.Experience(experience)] };
        Log(message, $"{loggedNumber}");
        AutoScreenSystem.TryShowScreens().Forget();
    });
}
