using Corvane.Gui.Events;
using Corvane.Gui.Shell;
using Corvane.Gui.Spending;
using Corvane.Shell;
using Corvane.Spending;
using Corvane.Town;

namespace Corvane.Events;

/// <summary>Registers the common parts of all events and offers.</summary>
public sealed class PromotionsFeature : Feature
{
    public override IEnumerable<IFeaturePart> Parts =>
    [
        new HudPart(HudArea.Events, 300, () => new EventIcons()),
        new HudPart(HudArea.Events, 400, () => new MultiPromoButton(PromoLocationType.Home)),
        new LoginStep(700, PromoSystem.Init),
        PromoSystem.EventEnd,
        new AutoScreen(800, PromoSystem.TryShowOffer) { CanWait = true },
        new AutoTutorial(1000, () => Task.FromResult(PromoSystem.TryStartIntroTutorial())),
        // Shows players where to do tasks that need an event's games.
        new TownOrigin<EventIslandEntityBehaviour> { Serves = step => step is MinigameLevelCompleteStep },
        // Shows players where to get the currency of an event's shop.
        new ScreenOrigin(() => (PromoSystem.EventShop as PromoBehaviour)?.ShowScreen() ?? Task.CompletedTask)
        {
            Gives = stack => stack.specialItem is { } item && PromoSystem.HasEventShopWithCurrency(item),
            Shortage = NotEnoughResourcesPopup.ScreenType.NotEnoughEventShopCurrency,
        },
    ];
}
