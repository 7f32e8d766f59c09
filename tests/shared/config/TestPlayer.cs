using Corvane.Modules;

namespace Corvane.Tests;

/// <summary>A profile that is the current player of the test's thread. Tests change its modules directly. Its random numbers are always the same.</summary>
sealed class TestPlayer : TestProfile, IDisposable
{
    public TestPlayer(int level = 1, int seed = 0) : base(Timestamp.Now, new() { Id = "farmer", Data = new() })
    {
        Module<Inventory>().level = level;
        Seed(seed);
    }

    /// <summary>Removes the current player from the thread, as other tests expect.</summary>
    public void Dispose() => current = null;

    public T Module<T>() where T : Module<T> => (T)GetModule(typeof(T), readOnly: false);

    public void Seed(int seed)
    {
        var random = Module<RNG>();
        (random.x, random.y, random.z, random.c) = (123456789 + seed, 362436000, 521288629, 7654321);
    }

    /// <summary>Sets the random number that the profile generates next.</summary>
    public void SetNextRandom(uint number)
    {
        const uint inverse = 2783094533; // The inverse (modulo 2^32) of 69069, by which the generator multiplies x.
        var random = Module<RNG>();
        (random.x, random.y, random.z, random.c) = ((int)unchecked((number - 12345) * inverse), 0, 0, 0);
    }

    public TestPlayer AddItem(string item, int amount)
    {
        Module<Inventory>().Award(
            [ItemStack.Item(GameData.All<ItemData>().Single(data => data.name == item), amount)], checkStorage: false, TransactionSource.Cheat);
        return this;
    }
}
