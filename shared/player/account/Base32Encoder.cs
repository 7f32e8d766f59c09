namespace Corvane;

/// <summary>Converts bytes to Base32 (RFC 4648, without padding) and back. People can read out and type such text.</summary>
public static class Base32Encoder
{
    const int BitsPerCharacter = 5;
    const string Alphabet = "ABCDEFGHIJKLMNOPQRSTUVWXYZ234567";

    /// <param name="input">The bytes to encode.</param>
    /// <param name="offset">The index of the first byte.</param>
    /// <param name="lenght">The index after the last byte, or 0 to encode all bytes up to the end.</param>
    public static string ToString(byte[] input, int offset = 0, int lenght = 0)
    {
        if (input == null || input.Length == 0)
            throw new ArgumentNullException(nameof(input));
        if (offset < 0 || offset >= input.Length)
            throw new ArgumentOutOfRangeException(nameof(offset));
        if (lenght < 0 || lenght > input.Length)
            throw new ArgumentOutOfRangeException(nameof(lenght));

        int end = lenght == 0 ? input.Length : lenght;
        var text = new System.Text.StringBuilder();
        int buffer = 0, bits = 0;
        for (int i = offset; i < end; i++)
        {
            buffer = buffer << 8 | input[i];
            for (bits += 8; bits >= BitsPerCharacter; bits -= BitsPerCharacter)
                text.Append(Character(buffer >> (bits - BitsPerCharacter)));
            buffer &= (1 << bits) - 1;
        }
        if (bits > 0)
            text.Append(Character(buffer << (BitsPerCharacter - bits)));
        return text.ToString();
    }

    public static byte[] ToBytes(string input)
    {
        if (string.IsNullOrEmpty(input))
            throw new ArgumentNullException(nameof(input));

        input = input.TrimEnd(' ', '\0');
        byte[] bytes = new byte[input.Length * BitsPerCharacter / 8];
        int buffer = 0, bits = 0, next = 0;
        foreach (char ch in input)
        {
            buffer = buffer << BitsPerCharacter | Value(ch);
            bits += BitsPerCharacter;
            if (bits < 8)
                continue;
            bits -= 8;
            bytes[next++] = (byte)(buffer >> bits);
            buffer &= (1 << bits) - 1;
        }
        return bytes;
    }

    static char Character(int value) => Alphabet[value & 31];

    static int Value(char c)
    {
        int value = Alphabet.IndexOf(char.ToUpperInvariant(c));
        return value >= 0 ? value : throw new ArgumentException("Character is not a Base32 character.", nameof(c));
    }
}
