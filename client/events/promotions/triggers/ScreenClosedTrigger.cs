using Corvane.Gui;
using Corvane.Gui.Spending;
using Corvane.Gui.Town;

namespace Corvane.Events;

/// <summary>Reports when the bank has closed, or when the player has dismissed certain popups by clicking outside them.</summary>
public sealed class ScreenClosedTrigger : PromoTrigger
{
    public ScreenClosedTrigger() => Own(EventManager.Instance.AddHandler<ScreenController.ScreenClose>(OnScreenClosed));

    static void OnScreenClosed(ScreenController.ScreenClose closed)
    {
        if (GetTrigger(closed.screen, closed.outsideClick) is { } trigger)
            Report(trigger);
    }

    /// <summary>Returns the trigger for a closed screen, or null. A popup has one only if the player dismissed it by clicking outside.</summary>
    static PromoTriggers? GetTrigger(UIScreen screen, bool isOutside) => screen switch
    {
        BankScreen { BankType: BankType.Cash } => PromoTriggers.OnCashBankClosed,
        BankScreen { BankType: BankType.Money } => PromoTriggers.OnMoneyBankClosed,
        _ when !isOutside => null,
        NotEnoughResourcesPopup { NotEnoughScreenType: NotEnoughResourcesPopup.ScreenType.NotEnoughCash } => PromoTriggers.OnNotEnoughtCashClosed,
        NotEnoughResourcesPopup { NotEnoughScreenType: NotEnoughResourcesPopup.ScreenType.NotEnoughMoney } => PromoTriggers.OnNotEnoughtMoneyClosed,
        CityBuildingScreen { entity.CanBuildNow: true } => PromoTriggers.OnBuildingPopUpClosed,
        _ => null,
    };
}
