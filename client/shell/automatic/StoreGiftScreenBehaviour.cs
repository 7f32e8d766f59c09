using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Modules;
using Corvane.Services;

namespace Corvane.Shell;

/// <summary>The gift for those who got the game from a certain store.</summary>
public sealed class StoreGiftScreenBehaviour : DefaultAutoScreenJob
{
    public override bool CanProcess() => Variables.InstanceReadonly != null && Inventory.StoreGifts.Length > 0;

    public override async Task Process()
    {
        // Once they are collected, none wait any more.
        var gifts = Inventory.StoreGifts;
        await new Inventory.GetStoreAwards();
        await ScreenController.Screen<AwardsScreen>().Show((gifts, (LString?)GlobalKeys.StoreGiftTitle, (LString?)GlobalKeys.StoreGiftDesc)).WaitForClose();
        AnalyticsEvent.HuaweiGiftWindow(PerfomanceUtils.GetSystemInfo()).ClientTrack();
    }
}
