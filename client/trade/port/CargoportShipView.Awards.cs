using Corvane.Events;
using Corvane.Gui.Shell;
using Corvane.Spending;

namespace Corvane.Gui.Trade;

// Unloading the awards that the ship has brought. Taken awards fly to their counters at once. Later, the screen sends one request for all ships.
public sealed partial class CargoportShipView
{
    readonly SimpleList<CargoRewardItem, CargoRewardItem.Data> _awardList = new(() => new CargoRewardItem());

    /// <summary>The awards that the player has taken, by their index on the ship, until the profile contains them. The counters already include them.</summary>
    readonly Dictionary<int, FakeStack> _taken = [];

    /// <summary>The indices of those taken awards for which a request is running.</summary>
    int[] _sent = [];

    /// <summary>Whether requests are sent for taken awards. While this is false, awards are back on the ship when the screen opens again.</summary>
    public bool SwipeCollectEnabled { get; set; } = true;

    public IEnumerable<CargoRewardItem> Awards => _awardList.Elements;

    /// <summary>The awards that the player has taken from this ship, but for which no request was sent yet.</summary>
    public IEnumerable<ItemStack> TakenItems => Unsent.Select(index => data.ship!.award[index].item);

    /// <summary>Whether a request can be sent for awards that the player has taken.</summary>
    public bool HasItemsToCollect => _taken.Count > _sent.Length && SwipeCollectEnabled && !_screen.IsLoading && data.ship is { IsFinish: true };

    IEnumerable<int> Unsent => _taken.Keys.Except(_sent);

    /// <summary>Returns whether the award with this index is still on the ship, and can be taken if the barn has space for it.</summary>
    public bool CanCollect(int index) => data.ship is { IsFinish: true } ship && !_screen.IsLoading && !_taken.ContainsKey(index) && !ship.award[index].done;

    /// <summary>Takes an award if the player can collect it now. If the barn is too full for it, offers more space instead.</summary>
    /// <returns>False if the barn is too full, so that the caller needn't try further awards.</returns>
    public bool TakeIfRoom(CargoRewardItem reward)
    {
        var (stack, index, _) = reward.Reward;
        if (!CanCollect(index))
            return true;
        ItemStack[] taken = [.. _screen.TakenItems, stack];
        if (!Inventory.InstanceReadonly.EnoughStorageLimit(taken))
        {
            // The barn receives the awards taken so far before the player enlarges it.
            _screen.CollectItems().Forget();
            UserGlobal.EnsureEnoughStorageSpace(taken, LocationType.Cargo).Forget();
            return false;
        }
        _taken[index] = new FakeStack(stack).Fake();
        DropSystem.Drop([stack], reward.Rect.ScreenAt(.5f, .6f), _screen, skipWaiting: true);
        CoreEventPromoBehaviour.TryDropFakeSheets(CoreEventBehaviour.ReceiveShip.CalculatePoints(1), from: reward);
        reward.Hide();
        return true;
    }

    /// <summary>Returns the taken awards for the next request. Null if there are none, or if they can't be sent yet.</summary>
    public Cargoport.ShipAwardData? GetItemsToCollect() => HasItemsToCollect ? new() { shipId = data.shipId, items = [.. Unsent.Order()] } : null;

    /// <summary>Marks the awards for the next request as sent, and returns them. Call <see cref="EndCollect"/> after it, even if it has failed.</summary>
    public Cargoport.ShipAwardData BeginCollect()
    {
        var items = GetItemsToCollect()!.Value;
        _sent = items.items;
        return items;
    }

    /// <summary>Makes the counters show the state of the profile again.</summary>
    public void EndCollect()
    {
        Release(_sent);
        _sent = [];
    }

    /// <summary>Leaves awards on the ship for which no request was sent. Usually there are none, because the screen sends one when it closes.</summary>
    protected override void OnDisable() => Release([.. Unsent]);

    /// <summary>Shows a crate for each award. The crates of awards that the player has taken are empty.</summary>
    void ShowAwards(CargoportItem[] awards) => _awardList.SetData(awards.Select((slot, index) =>
        new CargoRewardItem.Data(slot.done || _taken.ContainsKey(index) ? slot.item.WithAmount(0) : slot.item, index, this)));

    void Release(int[] awards)
    {
        foreach (int index in awards)
            if (_taken.Remove(index, out var fake))
                fake.Dispose();
    }
}
