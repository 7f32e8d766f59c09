using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Gui.Town;
using Corvane.Spending;

namespace Corvane.Gui.Trade;

// The steps before planes can fly to the island: reach its level (Locked), buy it (NotBuy), and wait or pay diamonds (TimerNotPassed).
public sealed partial class IslandView
{
    static readonly Lkey UnlockIsland = "A new island";
    static readonly Lkey ExploreIsland = "Explore";

    readonly BlockButton _levelLockedButton = new(Tone.Off) { FontSize = 28 };
    readonly BlockButton _buyButton = new BlockButton(Tone.Leaf) { FontSize = 32 }.Localized(ExploreIsland);
    readonly Row _waiting = new() { Gap = 12, Align = new(.5f) };
    readonly Bar _islandTimer = new(Tone.Sky);
    readonly BlockButton _speedUpIslandButton = new(Tone.Plum, radius: 20) { Glyph = "speedUp", FontSize = 30 };

    /// <summary>The end of the waiting time. Only valid for an island that the player has bought.</summary>
    Timestamp ReadyTime => Hydroplanes.InstanceReadonly.boughtIslands![Island.itemId];

    UIComponent[] CreateStepControls()
    {
        _levelLockedButton.Localized(GlobalKeys.LevelNumber[Island.requiredLevel]).Clicked = SelectLevelLocked;
        _buyButton.Clicked = () => BuyIsland().Forget();
        _speedUpIslandButton.Clicked = () => _screen.PayOnce(SpeedUpIsland).Forget();
        _waiting.Add(_islandTimer.Sized(160, 42), _speedUpIslandButton.Sized(160, 72));
        return [_levelLockedButton.Sized(190, 60), _buyButton.Sized(330, 80), _waiting.Sized(340, 80)];
    }

    /// <summary>Shows only the control of the current step, or none if planes can fly to the island.</summary>
    void ShowStep(PopUpState state)
    {
        _levelLockedButton.Object.Active = state == PopUpState.Locked;
        _buyButton.Object.Active = state == PopUpState.NotBuy;
        _waiting.Object.Active = state == PopUpState.TimerNotPassed;
        if (state == PopUpState.NotBuy)
            _buyButton.ShowCost(Island.islandCost);
        if (state != PopUpState.TimerNotPassed)
            return;
        _islandTimer.Value = 1 - ReadyTime.TimeLeft.value / (float)Math.Max(1, Island.unlockTime.value);
        _islandTimer.Text = ReadyTime.TimeLeft.GetFormatter().Countdown;
        _speedUpIslandButton.ShowSpeedupCost(SharedUtils.GetSpeedupCashCost(ReadyTime));
    }

    /// <summary>Explains how to reach the level of the island.</summary>
    void SelectLevelLocked()
    {
        if (Island.GetRequirement() is { } missing && PopulationLimitScreen.CanShow(missing))
            ScreenController.Screen<PopulationLimitScreen>().Show(missing).Forget();
    }

    /// <summary>Shows what the island offers, and buys it if the player agrees.</summary>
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
            picture = () => IslandPicture.Create(Island).In(Anchor.Fill),
        };
        bool wantsToBuy = await ScreenController.Screen<BuySomethingScreen>().Show(offer).WaitForResult<BuySomethingScreen, bool>();
        if (wantsToBuy)
            await _screen.PayOnce(PayIsland);
    }

    /// <summary>Pays the price of the island. Returns false if the player can't afford it.</summary>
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
    async Task<bool> SpeedUpIsland()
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
