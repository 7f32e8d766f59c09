namespace Corvane.Modules;

/// <summary>
/// The random number generator of the profile. Its whole state is stored, so that client and server get the same
/// numbers.
/// </summary>
/// <remarks>
/// This is Marsaglia's KISS: the sum of a linear congruential, a xorshift and a multiply-with-carry generator.
/// Unlike in the published version, the right shift of the xorshift generator keeps the sign. Don't change this:
/// client and server must get the same numbers.
/// </remarks>
public sealed class RNG : Module<RNG>
{
    /// <summary>The divisor of random <see cref="Fix64"/> numbers, which are generated in steps of 0.01.</summary>
    static readonly Fix64 Steps = 100;

    internal int x = 123456789;
    internal int y = 362436000;
    internal int z = 521288629;
    internal int c = 7654321;

    /// <summary>The profile's own seed for <see cref="FixedVariation(uint)"/>. Generating random numbers doesn't change it.</summary>
    internal uint n;

    /// <inheritdoc cref="ProfileScope.AsyncRandom"/>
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

    /// <summary>Returns a number from 0 to <paramref name="count"/> - 1.</summary>
    public int To(int count)
    {
        ArgumentOutOfRangeException.ThrowIfLessThan(count, 1);
        return (int)(Next() % (uint)count);
    }

    /// <summary>Returns a number from <paramref name="min"/> up or down to <paramref name="maxExclusive"/>, which is excluded.</summary>
    /// <remarks>If both are equal, returns that value without using a random number.</remarks>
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

    /// <summary>
    /// Returns a random multiple of 0.01, from 0 up to but not including <paramref name="count"/>. Returns 0 if
    /// <paramref name="count"/> is 0 or less.
    /// </summary>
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

    /// <summary>Returns a number that is always the same for this profile and seed.</summary>
    /// <remarks>Don't change the constants: everything that depends on the numbers would change in existing profiles.</remarks>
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
