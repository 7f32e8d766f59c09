using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Modules;
using Corvane.Services;

namespace Corvane.Shell;

/// <summary>The gift for those who got the game from a certain store.</summary>
public sealed class StoreGiftScreenBehaviour : DefaultAutoScreenJob
{
    public override bool CanProcess() => Variables.InstanceReadonly?.storeRewardIndexes.Count > 0;

    public override async Task Process()
    {
        var gifts = GlobalConfigs.Instance.storeRewards;
        ItemStack[] awards = [.. Variables.InstanceReadonly.storeRewardIndexes.Where(index => index >= 0 && index < gifts.Length).SelectMany(index => gifts[index].awards).Group()];
        var screen = await ScreenController.Screen<AwardsScreen>().Show((awards, (LString?)GlobalKeys.StoreGiftTitle, (LString?)GlobalKeys.StoreGiftDesc));
        await new Inventory.GetStoreAwards();
        await screen;
        AnalyticsEvent.HuaweiGiftWindow(PerfomanceUtils.GetSystemInfo()).ClientTrack();
    }
}
