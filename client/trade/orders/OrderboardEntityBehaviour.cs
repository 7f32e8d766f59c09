using Corvane.Gui;
using Corvane.Gui.Trade;
using Corvane.Modules;
using Corvane.Story;
using Corvane.Town;

namespace Corvane.Trade;

/// <summary>The board with the notes of those who want something. A sign tells when one of them can be served.</summary>
public sealed class OrderboardEntityBehaviour : CityBuildingBehaviour
{
    OrderboardTooltip? _orderboardTooltip;

    /// <summary>Its looks are chosen on other ways than by a tap on it.</summary>
    public override bool HasSkinScreen => true;

    public override Vector2 SkinScreenOffset => new(-.5f);

    protected override bool CanShowSkinTooltip => false;

    protected override void OnSpawnInteractable()
    {
        base.OnSpawnInteractable();
        OwnWhileSpawned(Orderboard.Follow(UpdateSigns));
        // A note whose wait is over changes nothing in the profile.
        OwnWhileSpawned(VornSchedule.EachSecond(UpdateSigns));
    }

    protected override Task OnTapBuilt() => ScreenController.Screen<OrderBoardScreen>().Show();

    protected override void UpdateSigns() => _orderboardTooltip = ShowSign(!TutorialSystem.active && Orderboard.InstanceReadonly.hasReadyOrder, _orderboardTooltip);
}
