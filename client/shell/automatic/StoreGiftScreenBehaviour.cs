using Corvane.Gui;
using Corvane.Gui.Shell;
using Corvane.Services;

namespace Corvane.Shell;

/// <summary>Gives players who installed the game from a certain store their gift.</summary>
public sealed class StoreGiftScreenBehaviour : DefaultAutoScreenJob
{
    public override bool CanProcess() => Variables.InstanceReadonly != null && Inventory.StoreGifts.Length > 0;

    public override async Task Process()
    {
        // Read the gifts first, because the request empties StoreGifts.
        var gifts = Inventory.StoreGifts;
        await new Inventory.GetStoreAwards();
        await ScreenController.Screen<AwardsScreen>().Show((gifts, (LString?)GlobalKeys.StoreGiftTitle, (LString?)GlobalKeys.StoreGiftDesc)).WaitForClose();
        AnalyticsEvent.HuaweiGiftWindow(PerfomanceUtils.GetSystemInfo()).ClientTrack();
    }
}
