using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>The current player of a test's thread, whose modules tests set as they need them. Every farmer draws the same numbers.</summary>
sealed class Farmer : TestProfile, IDisposable
{
    public Farmer(int level = 1, int seed = 0) : base(Timestamp.Now, new() { Id = "farmer", Data = new() })
    {
        Module<Inventory>().level = level;
        Seed(seed);
    }

    /// <summary>Leaves the thread without a player, as other tests expect it.</summary>
    public void Dispose() => current = null;

    public T Module<T>() where T : Module<T> => (T)GetModule(typeof(T), readOnly: false);

    public void Seed(int seed)
    {
        var random = Module<RNG>();
        (random.x, random.y, random.z, random.c) = (123456789 + seed, 362436000, 521288629, 7654321);
    }

    /// <summary>Makes the next draw give that number.</summary>
    public void Draw(uint number)
    {
        const uint inverse = 2783094533; // of 69069, the factor of the generator's first part
        var random = Module<RNG>();
        (random.x, random.y, random.z, random.c) = ((int)unchecked((number - 12345) * inverse), 0, 0, 0);
    }

    public Farmer Own(string item, int amount)
    {
        Module<Inventory>().Award([ItemStack.Item(GameData.All<ItemData>().Single(data => data.name == item), amount)], checkStorage: false, TransactionSource.Cheat);
        return this;
    }
}
