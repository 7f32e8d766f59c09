using Corvane.Gui;
using Corvane.Gui.Trade;
using Corvane.Modules;
using Corvane.Story;
using Corvane.Town;
using Corvane.World;

namespace Corvane.Trade;

/// <summary>The board with the notes of those who want something. A sign tells when one of them can be served.</summary>
public sealed class OrderboardEntityBehaviour : CityBuildingBehaviour
{
    readonly EntitySign _sign;

    public OrderboardEntityBehaviour() => _sign = new(this);

    /// <summary>Its looks are chosen on other ways than by a tap on it.</summary>
    public override bool HasSkinScreen => true;

    public override Vector2 SkinScreenOffset => new(0, -2);

    protected override bool CanShowSkinTooltip => false;

    public override void UpdateTooltips()
    {
        if (View != null)
            _sign.Show(!TutorialSystem.active && Orderboard.InstanceReadonly.hasReadyOrder ? "letter" : null, TooltipHeight);
    }

    protected override void OnSpawnInteractable()
    {
        base.OnSpawnInteractable();
        OwnWhileSpawned(Orderboard.Follow(UpdateTooltips));
        OwnWhileSpawned(EventManager.Instance.AddHandler<TutorialSystem.Changed>(_ => UpdateTooltips()));
        // A note whose wait is over changes nothing in the profile.
        OwnWhileSpawned(VornSchedule.EachSecond(UpdateTooltips));
    }

    protected override Task OnTapBuilt() => ScreenController.Screen<OrderBoardScreen>().Show();
}
