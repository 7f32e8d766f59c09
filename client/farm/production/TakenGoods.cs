using Corvane.Gui.Shell;
using Corvane.Kit;
using Corvane.Modules;
using Corvane.Spending;

namespace Corvane.Gui.Farm;

/// <summary>What the player has just taken off a shelf. The counters have it at once; the requests follow when the player has enough, all in one.</summary>
/// <param name="screen">Shows the shelf.</param>
/// <param name="send">Takes goods out of these places in the profile.</param>
sealed class TakenGoods(UIScreen screen, Func<int[], Task> send)
{
    /// <summary>Seconds for which those behind a clicked one keep their places. Whoever clicks one after the other aims at the next one already.</summary>
    const float Stay = .6f;

    readonly List<(int Slot, FakeStack Goods)> _taken = [];

    /// <summary>Until the answer is there, the shelf seems to hold what it held before, and nobody knows which places the others will have.</summary>
    bool _isSending;

    /// <summary>The shelf holds what is left.</summary>
    public Action? Sent { get; init; }

    public bool Contains(int slot) => _taken.Exists(taken => taken.Slot == slot);

    /// <param name="slot">Its place.</param>
    /// <param name="goods">What lies there.</param>
    /// <param name="from">Where it is seen.</param>
    /// <returns>False when the barn has no room for it. Then the player is shown the barn.</returns>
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

    /// <summary>Waits for the next click.</summary>
    public async Task SendSoon()
    {
        int all = _taken.Count;
        await Wait.RealSeconds(Stay);
        if (!screen.IsDestroyed && _taken.Count == all)
            await Send();
    }

    /// <summary>To be awaited before something else fills the barn, or takes a place of the shelf.</summary>
    /// <returns>Ends when the profile has them.</returns>
    public async Task Send()
    {
        if (_isSending)
            await Wait.Until(() => !_isSending);
        if (_taken.Count == 0)
            return;
        // Taking one may move those behind it, so the last goes first.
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
            Sent?.Invoke();
        }
    }
}
