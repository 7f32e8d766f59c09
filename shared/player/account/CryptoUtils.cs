using System.Security.Cryptography;
using System.Text;

namespace Corvane;

/// <summary>Obfuscates the payloads of links. This hides them from casual readers, but it isn't secure.</summary>
public static class CryptoUtils
{
    const int KeyLength = 32;
    const int KeyOffset = 7;
    const int Iterations = 1000;

    /// <summary>The settings of the cipher. Must be set at start-up.</summary>
    public static CipherSettings? Settings { get; set; }

    /// <summary>Encrypts a text. Only characters of the cipher's alphabet can be decrypted again.</summary>
    public static string CryptString(string text, string password)
    {
        CipherSettings settings = Required();
        byte[] key = Key(password, settings);
        return Shift(text, settings.Alphabet, i => key[(i + KeyOffset) % KeyLength]);
    }

    public static string DecryptString(string text, string password)
    {
        CipherSettings settings = Required();
        byte[] key = Key(password, settings);
        // Whole turns through the alphabet don't change the result, but keep the shift positive. Five are enough for any key byte, because the
        // alphabet has 69 characters.
        int turns = 5 * settings.Alphabet.Length;
        return Shift(text, settings.Alphabet, i => turns - key[(i + KeyOffset) % KeyLength]);
    }

    /// <summary>Always returns null, because signing isn't supported yet.</summary>
    public static byte[]? SignData(string text) => null;

    public static byte[]? SignData(byte[] data) => null;

    /// <summary>Always returns false, because there is no key to check signatures with. So logins by profile id are refused.</summary>
    public static bool VerifyData(string text, string? signature) => false;

    public static bool VerifyData(byte[] data, string? signature) => false;

    static CipherSettings Required() =>
        Settings ?? throw new InvalidOperationException("The payload cipher has no settings.");

    static byte[] Key(string password, CipherSettings settings) => Rfc2898DeriveBytes.Pbkdf2(
        Encoding.UTF8.GetBytes(password), Encoding.UTF8.GetBytes(settings.Salt), Iterations, HashAlgorithmName.SHA1, KeyLength);

    static string Shift(string text, string alphabet, Func<int, int> shift)
    {
        byte[] bytes = Encoding.UTF8.GetBytes(text);
        for (int i = 0; i < bytes.Length; i++)
        {
            // The index of an unknown character is -1, so the sum can be negative. As a uint, it still results in a valid index.
            uint sum = (uint)(alphabet.IndexOf((char)bytes[i]) + shift(i));
            bytes[i] = (byte)alphabet[(int)(sum % (uint)alphabet.Length)];
        }
        return Encoding.UTF8.GetString(bytes);
    }
}
