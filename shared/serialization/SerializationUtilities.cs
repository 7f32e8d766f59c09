using System.Runtime.CompilerServices;

namespace Corvane;

/// <summary>Converts enumeration values to integers and back without boxing.</summary>
public static class SerializationUtilities
{
    public static int AsInt<T>(T value) where T : struct, Enum => Reinterpret<T, int>(value);

    public static long AsLong<T>(T value) where T : struct, Enum => Reinterpret<T, long>(value);

    public static T AsEnum<T>(short value) where T : struct, Enum => Reinterpret<short, T>(value);

    public static T AsEnum<T>(int value) where T : struct, Enum => Reinterpret<int, T>(value);

    public static T AsEnum<T>(long value) where T : struct, Enum => Reinterpret<long, T>(value);

    /// <summary>Returns the same bits as another type. A smaller type gets the lowest bits.</summary>
    /// <remarks>In a larger type, the additional bits are 0, even for negative numbers.</remarks>
    public static TTo Reinterpret<TFrom, TTo>(TFrom value) where TFrom : struct where TTo : struct
    {
        ulong bits = Unsafe.SizeOf<TFrom>() switch
        {
            1 => Unsafe.BitCast<TFrom, byte>(value),
            2 => Unsafe.BitCast<TFrom, ushort>(value),
            4 => Unsafe.BitCast<TFrom, uint>(value),
            8 => Unsafe.BitCast<TFrom, ulong>(value),
            _ => throw new NotSupportedException($"{typeof(TFrom).Name} isn't a type of number."),
        };
        return Unsafe.SizeOf<TTo>() switch
        {
            1 => Unsafe.BitCast<byte, TTo>((byte)bits),
            2 => Unsafe.BitCast<ushort, TTo>((ushort)bits),
            4 => Unsafe.BitCast<uint, TTo>((uint)bits),
            8 => Unsafe.BitCast<ulong, TTo>(bits),
            _ => throw new NotSupportedException($"{typeof(TTo).Name} isn't a type of number."),
        };
    }
}
