using Corvane.Events;
using Corvane.Gui.Shell;
using Corvane.Spending;

namespace Corvane.Gui.Trade;

// Unloading the awards that the ship has brought. Taken awards fly to their counters at once. Later, the screen sends one request for all ships.
public sealed partial class CargoportShipView
{
    readonly SimpleList<CargoRewardItem, CargoRewardItem.Data> _awardList = new(() => new CargoRewardItem());

    /// <summary>The awards that the player has taken, by their index on the ship. No request contains them yet, but the counters already do.</summary>
    Dictionary<int, FakeStack> _taken = [];

    /// <summary>The awards of the running request, by their index on the ship. The counters include them until the profile does.</summary>
    Dictionary<int, FakeStack> _sent = [];

    /// <summary>Whether requests are sent for taken awards. While this is false, awards are back on the ship when the screen opens again.</summary>
    public bool SwipeCollectEnabled { get; set; } = true;

    public IEnumerable<CargoRewardItem> Awards => _awardList.Elements;

    public IEnumerable<ItemStack> TakenItems => _taken.Values.SelectMany(fake => fake.items);

    /// <summary>Whether a request can be sent for awards that the player has taken.</summary>
    public bool HasItemsToCollect => _taken.Count > 0 && SwipeCollectEnabled && !_screen.IsLoading && data.ship is { IsFinish: true };

    /// <summary>Returns whether the player can take the award with this index, if the barn has space for it.</summary>
    public bool CanCollect(int index) => data.ship is { IsFinish: true } ship && !_screen.IsLoading && IsInCrate(ship.award, index);

    /// <summary>Takes an award if the player can collect it now. If the barn is too full for it, offers more space instead.</summary>
    /// <returns>False if the barn is too full, so that the caller needn't try further awards.</returns>
    public bool TakeIfRoom(CargoRewardItem reward)
    {
        if (!CanCollect(reward.Reward.SlotId))
            return true;
        ItemStack[] needingRoom = [.. _screen.TakenItems, reward.Reward.Stack];
        if (Inventory.InstanceReadonly.EnoughStorageLimit(needingRoom))
        {
            Take(reward);
            return true;
        }
        // The barn receives the awards taken so far before the player enlarges it.
        _screen.CollectItems().Forget();
        UserGlobal.EnsureEnoughStorageSpace(needingRoom, LocationType.Cargo).Forget();
        return false;
    }

    public Cargoport.ShipAwardData GetItemsToCollect() => new() { shipId = data.shipId, items = [.. _taken.Keys.Order()] };

    /// <summary>Marks the taken awards as sent. Call <see cref="EndCollect"/> after the request, even if it has failed.</summary>
    public void BeginCollect()
    {
        _sent = _taken;
        _taken = [];
    }

    /// <summary>Makes the counters show the state of the profile again.</summary>
    public void EndCollect() => Release(_sent);

    /// <summary>Leaves awards on the ship for which no request was sent. Usually there are none, because the screen sends one when it closes.</summary>
    protected override void OnDisable() => Release(_taken);

    /// <summary>Lets an award fly from its crate to its counter, which then includes it.</summary>
    void Take(CargoRewardItem reward)
    {
        var (stack, index, _) = reward.Reward;
        _taken[index] = new FakeStack(stack).Fake();
        DropSystem.Drop([stack], reward.Rect.ScreenAt(.5f, .6f), _screen, skipWaiting: true);
        CoreEventPromoBehaviour.TryDropFakeSheets(CoreEventBehaviour.ReceiveShip.CalculatePoints(1), from: reward);
        reward.Hide();
    }

    /// <summary>Shows a crate for each award. Crates are empty when the player has taken their award.</summary>
    void ShowAwards(CargoportItem[] awards) => _awardList.SetData(awards.Select((slot, index) =>
        new CargoRewardItem.Data(IsInCrate(awards, index) ? slot.item : slot.item.WithAmount(0), index, this)));

    bool IsInCrate(CargoportItem[] awards, int index) => !awards[index].done && !_taken.ContainsKey(index) && !_sent.ContainsKey(index);

    static void Release(Dictionary<int, FakeStack> awards)
    {
        foreach (var fake in awards.Values)
            fake.Dispose();
        awards.Clear();
    }
}
