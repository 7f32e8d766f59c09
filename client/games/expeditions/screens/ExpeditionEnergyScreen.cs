using Corvane.Games;
using Corvane.Gui.Events;
using Corvane.Modules;

namespace Corvane.Gui.Games;

/// <summary>Sells energy for expeditions in larger amounts.</summary>
public sealed class ExpeditionEnergyScreen : ItemShopScreen, IScreenSetup
{
    public Task Setup()
    {
        Title.Localized(GlobalConfigs.Instance.expeditionEnergyData.caption);
        SetupInternal();
        return Task.CompletedTask;
    }

    protected override IEnumerable<LifeUIStateData> GetLifesList()
    {
        var exchange = GlobalConfigs.Instance.expeditionEnergyData.exchange;
        var energy = ItemStack.ExpeditionEnergy(Inventory.InstanceReadonly.expeditionEnergy);
        foreach (var pack in exchange.iapOffers)
            yield return new ItemUIIAPState.Data(this, energy, pack);
        foreach (var offer in exchange.offers)
            yield return new ItemUIOfferState.Data(this, energy, offer, LocationType.Expedition);
        if (ExpeditionSystem.ActiveExpeditions.FirstOrDefault(journey => journey.Event != null)?.Event is not { } running)
            yield break;
        yield return new ItemAdvertisementUIView.Data(this, GlobalConfigs.Instance.expeditionEnergyData)
        {
            RewardParams = new(new ExpeditionAdvertisementProgress.RewardData { expedition = running.ExpeditionData?.itemId ?? ItemId.None }),
        };
        yield return new LifeAccumulationUIView.Data(this, running, energy);
    }
}
