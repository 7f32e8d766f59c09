using Corvane.Gui.Shell;
using Corvane.Spending;

namespace Corvane.Gui.Farm;

/// <summary>The products that the player has just taken off a shelf. The counters include them immediately. One later request collects all of them.</summary>
/// <param name="send">Sends the request that collects the products. Its argument contains the indices of their slots.</param>
sealed class TakenGoods(UIScreen screen, Func<int[], Task> send)
{
    /// <summary>The time between a click and the request, in seconds. The other products don't move until then, so the player can quickly click them.</summary>
    const float SendDelay = .6f;

    readonly List<(int Slot, FakeStack Goods)> _taken = [];

    /// <summary>Whether a request is being sent. The player can't take more until it has completed, because the other products may change slots.</summary>
    bool _isSending;

    /// <summary>Called when the request that collects the products has completed or failed, so that an open screen can update the shelf.</summary>
    public Action? Sent { get; init; }

    public bool Contains(int slot) => _taken.Exists(taken => taken.Slot == slot);

    /// <summary>Takes the product in a slot. It flies to the barn.</summary>
    /// <returns>False if a request is being sent, or if the barn is full. In the second case, the player is told so.</returns>
    public bool TryTake(int slot, ItemStack[] goods, UIComponent from)
    {
        if (_isSending)
            return false;
        ItemStack[] all = [.. _taken.SelectMany(taken => taken.Goods.items), .. goods];
        if (!Inventory.InstanceReadonly.EnoughStorageLimit(all))
        {
            from.Refuse();
            UserGlobal.EnsureEnoughStorageSpace(all, LocationType.Farm).Forget();
            return false;
        }
        _taken.Add((slot, new FakeStack(goods).Fake()));
        DropSystem.Drop(goods, from.Rect.ScreenAt(.5f, .5f), screen, skipWaiting: true);
        return true;
    }

    /// <summary>Collects all taken products shortly after the player has taken the last one. Call it after each click on a product.</summary>
    public async Task SendSoon()
    {
        int all = _taken.Count;
        await Wait.RealSeconds(SendDelay);
        if (!screen.IsDestroyed && _taken.Count == all)
            await Send();
    }

    /// <summary>Collects all taken products immediately. Call it before requests that need the products or space in the barn.</summary>
    public async Task Send()
    {
        if (_isSending)
            await Wait.Until(() => !_isSending);
        if (_taken.Count == 0)
            return;
        // Begins with the last slot, because collecting a product can move those behind it.
        var taken = _taken.OrderByDescending(taken => taken.Slot).ToArray();
        _isSending = true;
        try
        {
            await send([.. taken.Select(taken => taken.Slot)]);
        }
        finally
        {
            _isSending = false;
            _taken.Clear();
            foreach (var (_, goods) in taken)
                goods.Dispose();
            if (screen.active)
                Sent?.Invoke();
        }
    }
}
