using Corvane.Gui;
using Corvane.Gui.Trade;
using Corvane.Modules;
using Corvane.Network;
using Corvane.Story;
using Corvane.Town;

namespace Corvane.Trade;

/// <summary>The market. Over it a sign says when there are new goods, and it fetches them when their time has come.</summary>
public sealed class MarketEntityBehaviour : CityBuildingBehaviour
{
    MarketTooltip? _marketTooltip;
    Timer? _updateTimer;
    bool _hasTried;

    /// <summary>New goods are on their way. The player may have paid for them.</summary>
    static bool IsRenewing => Connection.Current?.Requests.Any(request => request is Market.UpdateOffers or Market.SpeedupUpdate) == true;

    /// <summary>Fetches new goods if it is time. The server gives them once, and refuses whoever asks again.</summary>
    public static async Task RenewOffers()
    {
        while (IsRenewing)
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
            Log.Error("Failed to update Market");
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
        try
        {
            await RenewOffers();
        }
        finally
        {
            _hasTried = false;
        }
    }

    protected override void UpdateSigns()
    {
        bool isWanted = !TutorialSystem.active && isBuilt && Market.InstanceReadonly.slots != null && (MarketScreen.HasNewOffers || Market.InstanceReadonly.CanUpdate);
        _marketTooltip = ShowSign(isWanted, _marketTooltip);
        _marketTooltip?.UpdateState();
    }
}
