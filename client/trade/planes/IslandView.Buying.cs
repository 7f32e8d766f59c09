using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Gui.Town;
using Corvane.Spending;

namespace Corvane.Gui.Trade;

// What the player does before planes can fly to the island: reach its level, buy it, and wait or pay diamonds.
public sealed partial class IslandView
{
    static readonly Lkey UnlockIsland = "A new island";
    internal static readonly Lkey ExploreIsland = "Explore";

    /// <summary>The end of the waiting time. Only valid for an island that the player has bought.</summary>
    internal Timestamp ReadyTime => Hydroplanes.InstanceReadonly.boughtIslands![Island.itemId];

    /// <summary>Explains how to reach the level of the island.</summary>
    internal void SelectLevelLocked()
    {
        if (Island.GetRequirement() is { } missing && PopulationLimitScreen.CanShow(missing))
            ScreenController.Screen<PopulationLimitScreen>().Show(missing).Forget();
    }

    /// <summary>Shows what the island offers, and buys it if the player agrees.</summary>
    internal async Task BuyIsland()
    {
        if (_screen.Locked)
            return;
        var offer = new BuySomethingData
        {
            header = UnlockIsland,
            duration = Island.unlockTime,
            cost = Island.islandCost,
            requirements = Island.GetRequirement(),
            location = LocationType.Hydroplane,
            buyButtonText = ExploreIsland,
            picture = () => IslandPicture.Create(Island).In(Anchor.Fill),
        };
        bool wantsToBuy = await ScreenController.Screen<BuySomethingScreen>().Show(offer).WaitForResult<BuySomethingScreen, bool>();
        if (wantsToBuy)
            await _screen.PayOnce(PayIsland);
    }

    async Task<bool> PayIsland()
    {
        bool isPaid = await UserGlobal.SendRequestIfEnough(
            Island.islandCost, new Hydroplanes.BuyIslandRequest { itemId = Island.itemId }, LocationType.Hydroplane,
            onRequestReady: () => DropSystem.FlyPayment(Island.islandCost, _picture.Rect.ScreenAt(.5f, .5f), _screen));
        if (isPaid)
            SoundConfig.C.hydroplaneBuyIslandEvent.PlayOnceInUI();
        return isPaid;
    }

    /// <summary>Ends the waiting time for diamonds. Returns false if the player doesn't pay, or if the time is already over.</summary>
    internal async Task<bool> SpeedUpIsland()
    {
        if (GetState() != PopUpState.TimerNotPassed)
            return false;
        int cash = SharedUtils.GetSpeedupCashCost(ReadyTime);
        bool isPaid = await UserGlobal.SendRequestIfEnough(
            cash, new Hydroplanes.SpeedupIslandRequest { itemId = Island.itemId, cash = cash }, LocationType.Hydroplane, ReadyTime);
        if (isPaid)
            SoundConfig.C.hydroplaneIslandOpenedEvent.PlayOnceInUI();
        return isPaid;
    }
}
