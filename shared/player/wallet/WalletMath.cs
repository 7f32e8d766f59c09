namespace Corvane;

/// <summary>Arithmetic for amounts and prices. Results that don't fit into an <c>int</c> are clamped instead of overflowing.</summary>
public static class WalletMath
{
    public static int Add(int a, int b) => Saturate((long)a + b);

    public static int Multiply(int a, int b) => Saturate((long)a * b);

    public static int Saturate(long value) => (int)Math.Clamp(value, int.MinValue, int.MaxValue);
}
