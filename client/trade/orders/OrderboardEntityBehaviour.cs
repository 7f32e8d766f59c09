using Corvane.Gui;
using Corvane.Gui.Trade;
using Corvane.Story;
using Corvane.Town;

namespace Corvane.Trade;

/// <summary>The order board of the town. A sign shows that the player can complete an order.</summary>
public sealed class OrderboardEntityBehaviour : CityBuildingBehaviour
{
    OrderboardTooltip? _orderboardTooltip;

    /// <summary>Always true, because the screen with the orders has a button for the board's skins.</summary>
    public override bool HasSkinScreen => true;

    public override Vector2 SkinScreenOffset => new(-.5f);

    protected override bool CanShowSkinTooltip => false;

    protected override void OnSpawnInteractable()
    {
        base.OnSpawnInteractable();
        OwnWhileSpawned(Orderboard.Follow(UpdateSigns));
        // The end of an order's waiting time doesn't change the profile, so the signs are updated every second.
        OwnWhileSpawned(VornSchedule.EachSecond(UpdateSigns));
    }

    protected override Task OnTapBuilt() => ScreenController.Screen<OrderBoardScreen>().Show();

    protected override void UpdateSigns() => ShowSign(ref _orderboardTooltip, !TutorialSystem.active && Orderboard.InstanceReadonly.hasReadyOrder);
}
