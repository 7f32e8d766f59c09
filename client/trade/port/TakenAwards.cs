using Corvane.Gui.Shell;

namespace Corvane.Gui.Trade;

/// <summary>The awards that the player has taken from a ship, by their index. The counters include them before the profile does.</summary>
sealed class TakenAwards
{
    readonly Dictionary<int, FakeStack> _next = [], _sent = [];

    /// <summary>The awards for which no request was sent yet.</summary>
    public IReadOnlyCollection<int> Next => _next.Keys;

    public bool Contains(int index) => _next.ContainsKey(index) || _sent.ContainsKey(index);

    public void Add(int index, ItemStack award) => _next[index] = new FakeStack(award).Fake();

    /// <summary>Returns the awards for the next request. The caller must call <see cref="EndRequest"/> after it, even if it failed.</summary>
    public int[] BeginRequest()
    {
        int[] indices = [.. _next.Keys.Order()];
        foreach (int index in indices)
            _sent[index] = _next[index];
        _next.Clear();
        return indices;
    }

    public void EndRequest() => Clear(_sent);

    /// <summary>Forgets the awards for which no request was sent yet. They stay on the ship, so the counters must not include them.</summary>
    public void ForgetNext() => Clear(_next);

    static void Clear(Dictionary<int, FakeStack> awards)
    {
        foreach (var fake in awards.Values)
            fake.Dispose();
        awards.Clear();
    }
}
