namespace Corvane.Gui.Events;

/// <summary>Shows one component while the offer is on sale, and another one during the pause until it is on sale again.</summary>
public sealed class PromoCooldownRenderer(UIComponent activeContainer, UIComponent cooldownContainer) : PromoBlockRenderer
{
    protected override void Show(PromoView.Data data)
    {
        bool isCooldown = data.promo?.Progress is { IsCooldown: true };
        activeContainer.Object.Active = !isCooldown;
        cooldownContainer.Object.Active = isCooldown;
    }
}
