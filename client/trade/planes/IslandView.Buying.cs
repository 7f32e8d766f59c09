using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Gui.Town;
using Corvane.Spending;

namespace Corvane.Gui.Trade;

// What the player does before planes can fly to the island: reach its level, buy it, and wait or pay diamonds.
public sealed partial class IslandView
{
    static readonly Lkey UnlockIsland = "A new island";
    static readonly Lkey ExploreIsland = "Explore";

    void SelectLevelLocked()
    {
        if (Island.GetRequirement() is { } missing && PopulationLimitScreen.CanShow(missing))
            ScreenController.Screen<PopulationLimitScreen>().Show(missing).Forget();
    }

    async Task BuyIsland()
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
            picture = () => IslandPicture.Create(Island),
        };
        if (!await ScreenController.Screen<BuySomethingScreen>().Show(offer).WaitForResult<BuySomethingScreen, bool>())
            return;
        await _screen.PayOnce(async () =>
        {
            if (!await UserGlobal.SendRequestIfEnough(Island.islandCost, new Hydroplanes.BuyIslandRequest { itemId = Island.itemId }, LocationType.Hydroplane,
                onRequestReady: () => DropSystem.FlyPayment(Island.islandCost, _picture.Rect.ScreenAt(.5f, .5f), _screen)))
                return false;
            SoundConfig.C.hydroplaneBuyIslandEvent.PlayOnceInUI();
            return true;
        });
    }

    Task SpeedUpIsland() => _screen.PayOnce(async () =>
    {
        if (GetState() != PopUpState.TimerNotPassed)
            return false;
        int cash = SpeedupCost;
        if (!await UserGlobal.SendRequestIfEnough(
            cash, new Hydroplanes.SpeedupIslandRequest { itemId = Island.itemId, cash = cash }, LocationType.Hydroplane, ReadyTime))
            return false;
        SoundConfig.C.hydroplaneIslandOpenedEvent.PlayOnceInUI();
        return true;
    });
}
