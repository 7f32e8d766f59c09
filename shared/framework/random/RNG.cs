namespace Corvane.Modules;

/// <summary>
/// The profile's random generator. Its whole state is stored, so the server and the predicting client
/// draw the same numbers.
/// </summary>
/// <remarks>
/// Marsaglia's KISS: a linear congruential, a xorshift and a multiply-with-carry generator, summed. The xorshift part
/// keeps the sign in its right shift, unlike the published one: saved games depend on it.
/// </remarks>
public sealed class RNG : Module<RNG>
{
    /// <summary>Fixed-point draws go in hundredths.</summary>
    static readonly Fix64 Steps = 100;

    internal int x = 123456789;
    internal int y = 362436000;
    internal int z = 521288629;
    internal int c = 7654321;

    /// <summary>The profile's own salt for <see cref="FixedVariation(uint)"/>; no draw changes it.</summary>
    internal uint n;

    /// <summary>The generator that seeds this one.</summary>
    public static ScopeRandom AsyncRandom() => ProfileScope.AsyncRandom;

    public override void ServerCreate() => Randomize();

    public uint Next()
    {
        x = x * 69069 + 12345;

        y ^= y << 13;
        y ^= y >> 17;
        y ^= y << 5;

        ulong product = (uint)z * 698769069UL + (uint)c;
        z = (int)product;
        c = (int)(product >> 32);

        return (uint)(x + y + z);
    }

    /// <summary>A number from 0 to one below the count.</summary>
    public int To(int count)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(count, 1);
        return (int)(Next() % (uint)count);
    }

    /// <summary>From <paramref name="min"/> on, up or down, without reaching the other end. Equal ends need no draw.</summary>
    public int Range(int min, int maxExclusive)
    {
        int span = maxExclusive - min;
        return span switch
        {
            0 => min,
            > 0 => min + (int)(Next() % (uint)span),
            _ => min - (int)(Next() % (uint)-span),
        };
    }

    public int Range(RangeInt range) => Range(range.min, range.max);

    /// <summary>One of 0, 0.01, 0.02... below the count; 0 when there is no room for a step.</summary>
    public Fix64 To(Fix64 count)
    {
        uint draw = Next();
        int steps = (int)(Steps * count);
        return steps < 1 ? Fix64.Zero : (Fix64)(int)(draw % (uint)steps) / Steps;
    }

    public Fix64 Range(Fix64 min, Fix64 maxExclusive)
    {
        var span = maxExclusive - min;
        if (span == Fix64.Zero)
            return min;
        return span > Fix64.Zero ? min + To(span) : min - To(-span);
    }

    public Fix64 Range(Range range) => Range((Fix64)range.min, (Fix64)range.max);

    /// <summary>A number that is always the same for this profile and seed.</summary>
    public uint FixedVariation(uint seed) => (n * 1238230339 + seed * 1943723911 + 1052750956) ^ 585780060;

    public uint FixedVariation(ItemId id) => FixedVariation((uint)id);

    public void Randomize()
    {
        var random = AsyncRandom();
        x = random.Next() + 1;
        y = random.Next() + 1;
        z = random.Next() + 1;
        c = random.Next() + 1;
        n = (uint)random.Next();
    }
}
