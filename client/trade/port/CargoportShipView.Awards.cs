using Corvane.Events;
using Corvane.Gui.Shell;
using Corvane.Spending;

namespace Corvane.Gui.Trade;

// Unloading the awards that the ship has brought. An award that the player takes flies to its counter at once. When the pointer is released, the screen
// sends one request for all awards taken from all ships: it calls GetItemsToCollect, waits for the request, and calls EndCollect.
public sealed partial class CargoportShipView
{
    readonly SimpleList<CargoRewardItem, CargoRewardItem.Data> _awardList = new(() => new CargoRewardItem());

    /// <summary>The taken awards by their index on the ship: those for the next request, and those in the running one.</summary>
    /// <remarks>Until they are disposed, the counters include these awards, although the profile doesn't.</remarks>
    readonly Dictionary<int, FakeStack> _taken = [], _sent = [];

    /// <summary>Whether requests are sent for the awards that the player takes. Nothing in the game sets this to false.</summary>
    public bool SwipeCollectEnabled { get; set; } = true;

    public IEnumerable<CargoRewardItem> Awards => _awardList.Elements;

    /// <summary>The awards that the player has taken from this ship, but for which no request was sent yet.</summary>
    public IEnumerable<ItemStack> TakenItems => _taken.Keys.Select(index => data.ship!.award[index].item);

    public bool HasTakenItems => _taken.Count > 0;

    /// <summary>Takes an award that the player has clicked. If the barn is too full, offers more space first.</summary>
    public async Task TakeIfRoom(CargoRewardItem reward)
    {
        if (CanCollect(reward.Reward.SlotId) && await UserGlobal.EnsureEnoughStorageSpace(_screen.TakenItems.Append(reward.Reward.Stack), LocationType.Cargo))
            Take(reward);
    }

    /// <summary>Returns whether the player can take the award with this index now, if the barn has space for it.</summary>
    public bool CanCollect(int index) => data.ship is { IsFinish: true } ship && !_screen.IsLoading && !IsTaken(index) && !ship.award[index].done;

    /// <summary>Takes an award without checking anything, and shows it flying to its counter.</summary>
    public void Take(CargoRewardItem reward)
    {
        var stack = reward.Reward.Stack;
        _taken[reward.Reward.SlotId] = new FakeStack(stack).Fake();
        DropSystem.Drop([stack], reward.Rect.ScreenAt(.5f, .6f), _screen, skipWaiting: true);
        CoreEventPromoBehaviour.TryDropFakeSheets(CoreEventBehaviour.ReceiveShip.CalculatePoints(1), from: reward);
        reward.Hide();
    }

    /// <summary>Returns the awards that were taken since the last call, for the next request. Null if there are none, or if they can't be sent yet.</summary>
    public Cargoport.ShipAwardData? GetItemsToCollect()
    {
        if (!HasTakenItems || !SwipeCollectEnabled || _screen.IsLoading || data.ship is not { IsFinish: true })
            return null;
        int[] indices = [.. _taken.Keys.Order()];
        foreach (int index in indices)
            _sent[index] = _taken[index];
        _taken.Clear();
        return new() { shipId = data.shipId, items = indices };
    }

    /// <summary>Makes the counters show the state of the profile again. Must be called after the request, even if it failed.</summary>
    public void EndCollect() => Forget(_sent);

    /// <summary>Leaves awards on the ship for which no request was sent. Usually there are none, because the screen sends one when it closes.</summary>
    protected override void OnDisable() => Forget(_taken);

    /// <summary>Shows a crate for each award. The crates of awards that the player has taken are empty.</summary>
    void ShowAwards(CargoportItem[] awards) => _awardList.SetData(awards.Select((slot, index) =>
        new CargoRewardItem.Data(slot.done || IsTaken(index) ? slot.item.WithAmount(0) : slot.item, index, this)));

    bool IsTaken(int index) => _taken.ContainsKey(index) || _sent.ContainsKey(index);

    static void Forget(Dictionary<int, FakeStack> awards)
    {
        foreach (var fake in awards.Values)
            fake.Dispose();
        awards.Clear();
    }
}
