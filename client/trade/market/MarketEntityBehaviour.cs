using Corvane.Gui;
using Corvane.Gui.Trade;
using Corvane.Network;
using Corvane.Story;
using Corvane.Town;

namespace Corvane.Trade;

/// <summary>The market. Requests new offers at regular intervals, and shows a sign until the player has seen them.</summary>
public sealed class MarketEntityBehaviour : CityBuildingBehaviour
{
    MarketTooltip? _marketTooltip;
    Timer? _updateTimer;
    bool _hasTried;

    /// <summary>Whether new offers are being requested, because they are due or because the player has paid for them.</summary>
    static bool IsRefreshing => Connection.Current?.Requests.Any(request => request is Market.UpdateOffers or Market.SpeedupUpdate) == true;

    /// <summary>Requests new offers if they are due. Waits for a running request first, because the server would refuse a second one.</summary>
    public static async Task RefreshOffers()
    {
        while (IsRefreshing)
            await 0f;
        if (Market.InstanceReadonly.CanUpdate)
            await new Market.UpdateOffers();
    }

    protected override async Task ShowBuildingScreen()
    {
        if (!isBuilt || Market.InstanceReadonly.slots == null)
        {
            await OfferToBuild();
            return;
        }
        await ScreenController.Screen<MarketScreen>().Show().WaitForClose();
        UpdateSigns();
    }

    protected override void OnSpawnInteractable()
    {
        base.OnSpawnInteractable();
        OwnWhileSpawned(Market.Follow(OnMarketChanged));
    }

    protected override void OnDespawn()
    {
        _updateTimer?.Stop();
        base.OnDespawn();
    }

    void OnMarketChanged()
    {
        UpdateSigns();
        _updateTimer?.Stop();
        if (Market.InstanceReadonly.slots == null)
            return;
        if (Market.InstanceReadonly.CanUpdate && _hasTried)
        {
            Log.Warning("Failed to update Market");
            return;
        }
        _updateTimer = Timer.SetTimeout(() => Restock().Forget(), Market.InstanceReadonly.UpdateTime);
    }

    async Task Restock()
    {
        await Connection.WaitForPlayer();
        if (!Spawned)
            return;
        using var busy = Lock();
        _hasTried = true;
        using var end = new Finally(() => _hasTried = false);
        await RefreshOffers();
    }

    protected override void UpdateSigns()
    {
        bool isWanted = !TutorialSystem.active
            && isBuilt
            && Market.InstanceReadonly.slots != null
            && (MarketScreen.HasNewOffers || Market.InstanceReadonly.CanUpdate);
        _marketTooltip = ShowSign(isWanted, _marketTooltip);
        _marketTooltip?.UpdateState();
    }
}
