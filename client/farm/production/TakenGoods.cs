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

    /// <summary>Called when the request has completed or failed, so that an open screen can update the shelf. After a failure, the products are back.</summary>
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

    /// <summary>Collects all taken products as soon as their number has stayed the same for a moment. Call this after each click on a product.</summary>
    public async Task SendSoon()
    {
        int count = _taken.Count;
        await Wait.RealSeconds(SendDelay);
        // If the player has taken more, the call after that click sends all of them.
        if (!screen.IsDestroyed && _taken.Count == count)
            await Send();
    }

    /// <summary>Collects all taken products immediately. Call this before requests that need the products or space in the barn.</summary>
    public async Task Send()
    {
        while (_isSending)
            await Wait.NextFrame;
        if (_taken.Count == 0)
            return;
        _isSending = true;
        try
        {
            // Begins with the last slot, because collecting a product can move those behind it.
            await send([.. _taken.Select(taken => taken.Slot).OrderDescending()]);
        }
        finally
        {
            _isSending = false;
            // From now on, the counters show the profile again, which contains the products unless the request has failed.
            _taken.ForEach(taken => taken.Goods.Dispose());
            _taken.Clear();
            if (screen.active)
                Sent?.Invoke();
        }
    }
}
