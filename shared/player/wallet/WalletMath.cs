namespace Corvane;

/// <summary>Arithmetic for what players own and pay: it stops at the ends of the range instead of wrapping around.</summary>
public static class WalletMath
{
    public static int Add(int a, int b) => Saturate((long)a + b);

    public static int Multiply(int a, int b) => Saturate((long)a * b);

    public static int Saturate(long value) => (int)Math.Clamp(value, int.MinValue, int.MaxValue);
}
