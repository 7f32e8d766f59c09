using Corvane.Events;
using Corvane.Gui.Shell;
using Corvane.Spending;

namespace Corvane.Gui.Trade;

// Loading the items that the ship requires. There is a request for each crate, and only one crate of the whole port is loaded at a time.
public sealed partial class CargoportShipView
{
    readonly SimpleList<CargoNeedItemView, CargoportItem> _requiredList;

    /// <summary>The crates for the items that the ship requires.</summary>
    public IEnumerable<CargoNeedItemView> Required => _requiredList.Elements;

    /// <summary>Loads a crate that the pointer was dragged over. If the player lacks the items, the crate only shakes.</summary>
    public async Task LoadSwept(CargoNeedItemView crate)
    {
        if (GetMissing(crate) is not { } item)
            return;
        if (Inventory.InstanceReadonly.Enough(item))
            await SpendRequired(crate, useTicket: false);
        else
            crate.Refuse();
    }

    void ShowTooltip(CargoNeedItemView crate)
    {
        if (!_screen.IsLoading && GetMissing(crate) is { } item)
            _screen.ToolTip.SetAndShow(crate, item, useTicket => SpendRequired(crate, useTicket).Forget());
    }

    /// <summary>Returns what a crate still needs, or null if it is already loaded or the ship isn't waiting for cargo.</summary>
    ItemStack? GetMissing(CargoNeedItemView crate)
    {
        if (data.ship is not { finishTime.IsNull: true } ship)
            return null;
        var slot = ship.required[_requiredList.IndexOf(crate)];
        return slot.done ? null : slot.item;
    }

    /// <summary>Loads a crate. If the player lacks the items, offers to buy them first.</summary>
    /// <param name="useTicket">Whether the player pays with a ticket instead of the items.</param>
    async Task SpendRequired(CargoNeedItemView crate, bool useTicket)
    {
        if (_screen.IsLoading || GetMissing(crate) is not { } item)
            return;
        _screen.IsLoading = true;
        using var end = new Finally(() => _screen.IsLoading = false);
        var cost = useTicket ? ItemStack.Ticket(CargoportConfig.Instance.Ticket, 1) : item;
        bool canPay = await UserGlobal.EnsureEnough([cost], LocationType.Cargo);
        if (!canPay)
            return;
        // Shows the points for the town week in advance. If this came after the request, the town week would show them twice.
        CoreEventPromoBehaviour.TryDropFakeSheets(CoreEventBehaviour.FillShip.CalculatePoints(1), from: crate);
        await new Cargoport.AddItemsRequest { shipId = data.shipId, itemIndex = _requiredList.IndexOf(crate), useTicket = useTicket };
        DropSystem.Drop([ItemStack.Experience(Cargoport.GetExperience(item))], crate.Rect.ScreenAt(.5f, 1), _screen, skipWaiting: true);
        // When the last crate is loaded, the ship leaves and sounds its horn instead.
        if (!HasJourney)
            SoundConfig.C.cargoportFillContainerEvent.PlayOnceInUI();
    }

    /// <summary>Returns how many pieces of the same item the crates before this one still need.</summary>
    int CountBefore(CargoNeedItemView crate) => data.ship!.GetMissingBefore(_requiredList.IndexOf(crate));
}
