using Corvane.Gui;
using Corvane.Gui.Trade;
using Corvane.Network;
using Corvane.Story;
using Corvane.Town;

namespace Corvane.Trade;

/// <summary>The market. Requests new offers whenever they are due, and shows a sign until the player has seen them.</summary>
public sealed class MarketEntityBehaviour : CityBuildingBehaviour
{
    MarketTooltip? _marketTooltip;

    Timer? _updateTimer;

    bool _isRestocking;

    static Market Module => Market.InstanceReadonly;

    /// <summary>Whether a request for new offers is running. Either they were due, or the player has paid for them.</summary>
    static bool HasPendingRequest => Connection.Current?.Requests.Any(request => request is Market.UpdateOffers or Market.SpeedupUpdate) == true;

    bool IsOpen => isBuilt && Module.slots != null;

    /// <summary>Requests new offers if they are due. Waits for a running request first, because the server would refuse a second one.</summary>
    public static async Task RefreshOffers()
    {
        await Await.While(() => HasPendingRequest);
        if (Module.CanUpdate)
            await new Market.UpdateOffers();
    }

    protected override void OnSpawnInteractable()
    {
        base.OnSpawnInteractable();
        OwnWhileSpawned(Market.Follow(OnMarketChanged));
        OwnWhileSpawned(() => _updateTimer?.Stop());
    }

    protected override async Task ShowBuildingScreen()
    {
        if (!IsOpen)
        {
            await OfferToBuild();
            return;
        }
        await ScreenController.Screen<MarketScreen>().Show().WaitForClose();
        UpdateSigns();
    }

    protected override void UpdateSigns()
    {
        bool isWanted = !TutorialSystem.active && IsOpen && (MarketScreen.HasNewOffers || Module.CanUpdate);
        ShowSign(ref _marketTooltip, isWanted);
        _marketTooltip?.UpdateState();
    }

    void OnMarketChanged()
    {
        UpdateSigns();
        // Offers that are still due during a request aren't requested again until the market's next change. Otherwise, a failure could repeat forever.
        bool isLate = _isRestocking && Module.CanUpdate;
        if (isLate)
            Log.Warning("Failed to update Market");
        Timer.SetTimeout(ref _updateTimer, () => Restock().Forget(), Module.slots == null || isLate ? null : Module.UpdateTime);
    }

    async Task Restock()
    {
        // New offers last only for a while, so a minimised game doesn't request any.
        await Connection.WaitForPlayer();
        if (!Spawned)
            return;
        using var busy = Lock();
        _isRestocking = true;
        using var end = new Finally(() => _isRestocking = false);
        await RefreshOffers();
    }
}
