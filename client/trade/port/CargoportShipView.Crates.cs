using Corvane.Events;
using Corvane.Gui.Shell;
using Corvane.Spending;

namespace Corvane.Gui.Trade;

// Loading the crates with the required items, and taking the awards out of their crates.
public sealed partial class CargoportShipView
{
    readonly TakenAwards _taken = new();

    /// <summary>Whether requests are sent for the awards that the player takes. Nothing in the game sets this to false.</summary>
    public bool SwipeCollectEnabled { get; set; } = true;

    /// <summary>The awards that the player has taken from this ship, but for which no request was sent yet.</summary>
    public IEnumerable<ItemStack> LockedItems => _taken.Next.Select(index => data.ship!.award[index].item);

    public bool HasMarks => _taken.Next.Count > 0;

    /// <summary>Loads a crate that the pointer was dragged over. If the player lacks the items, the crate only shakes.</summary>
    public async Task LoadSwept(CargoNeedItemView crate)
    {
        int index = _requiredList.IndexOf(crate);
        if (!CanLoad(index))
            return;
        if (Inventory.InstanceReadonly.Enough(data.ship!.required[index].item))
            await SpendRequired(index, useTicket: false);
        else
            crate.Refuse();
    }

    /// <summary>Opens the tooltip for loading a crate. Does nothing if the crate can't be loaded now.</summary>
    void ShowTooltip(CargoNeedItemView crate)
    {
        int index = _requiredList.IndexOf(crate);
        if (!_screen.IsLoading && CanLoad(index))
            _screen.ToolTip.SetAndShow(crate, data.ship!.required[index].item, useTicket => SpendRequired(index, useTicket).Forget());
    }

    bool CanLoad(int index) => data.ship is { finishTime.IsNull: true } ship && !ship.required[index].done;

    async Task SpendRequired(int index, bool useTicket)
    {
        if (_screen.IsLoading || !CanLoad(index))
            return;
        _screen.IsLoading = true;
        using var end = new Finally(() => _screen.IsLoading = false);
        var item = data.ship!.required[index].item;
        var cost = useTicket ? ItemStack.Ticket(CargoportConfig.Instance.Ticket, 1) : item;
        if (!await UserGlobal.EnsureEnough([cost], LocationType.Cargo))
            return;
        // Must come before the request. Otherwise, the town week would show these points twice.
        CoreEventPromoBehaviour.TryDropFakeSheets(CoreEventBehaviour.FillShip.CalculatePoints(1), from: _requiredList.GetElement(index));
        await new Cargoport.AddItemsRequest { shipId = data.shipId, itemIndex = index, useTicket = useTicket };
        DropSystem.Drop(
            [ItemStack.Experience(Cargoport.GetExperience(item))], _requiredList.GetElement(index).Rect.ScreenAt(.5f, 1), _screen, skipWaiting: true);
        // After the last crate, the ship's horn is played instead, when the ship leaves.
        if (!IsAtSea)
            SoundConfig.C.cargoportFillContainerEvent.PlayOnceInUI();
    }

    /// <summary>Returns how many pieces of the same item the crates before this one still need.</summary>
    int CountBefore(CargoNeedItemView crate)
    {
        var required = data.ship!.required;
        int index = _requiredList.IndexOf(crate);
        return required.Take(index).Where(slot => !slot.done && slot.item.itemId == required[index].item.itemId).Sum(slot => slot.item.amount);
    }

    /// <summary>Takes an award from the ship, if there is enough space in the barn.</summary>
    public async Task Take(CargoRewardItem reward)
    {
        if (CanCollect(reward.Reward.SlotId) && await UserGlobal.EnsureEnoughStorageSpace(_screen.LockedItems.Append(reward.Reward.Stack), LocationType.Cargo))
            Mark(reward);
    }

    public bool CanCollect(int index) => data.ship is { IsFinish: true } ship && !_screen.IsLoading && !_taken.Contains(index) && !ship.award[index].done;

    /// <summary>Shows an award flying to its counter. The request that collects it is sent later, for several awards at once.</summary>
    public void Mark(CargoRewardItem reward)
    {
        var stack = reward.Reward.Stack;
        _taken.Add(reward.Reward.SlotId, stack);
        DropSystem.Drop([stack], reward.Rect.ScreenAt(.5f, .6f), _screen, skipWaiting: true);
        CoreEventPromoBehaviour.TryDropFakeSheets(CoreEventBehaviour.ReceiveShip.CalculatePoints(1), from: reward);
        reward.Hide();
    }

    /// <summary>Returns the awards that were taken since the last call, for the next request. Null if there are none, or if they can't be sent yet.</summary>
    public Cargoport.ShipAwardData? GetItemsToCollect()
    {
        if (!HasMarks || !SwipeCollectEnabled || _screen.IsLoading || data.ship is not { IsFinish: true })
            return null;
        return new() { shipId = data.shipId, items = _taken.BeginRequest() };
    }

    /// <summary>Makes the counters show the state of the profile again.</summary>
    /// <remarks>Must be called after the request with the awards from <see cref="GetItemsToCollect"/>, even if it failed.</remarks>
    public void EndCollect() => _taken.EndRequest();

    CargoRewardItem.Data GetReward(CargoportItem slot, int index) =>
        new(slot.done || _taken.Contains(index) ? slot.item.WithAmount(0) : slot.item, index, this);
}
