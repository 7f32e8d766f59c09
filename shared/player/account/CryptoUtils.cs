using System.Security.Cryptography;
using System.Text;

namespace Corvane;

/// <summary>Scrambles short payloads of links. It hides them from a glance, not from an attacker.</summary>
public static class CryptoUtils
{
    const int KeyLength = 32;
    const int KeyOffset = 7;
    const int Iterations = 1000;

    /// <summary>Set at start-up, from the build's settings.</summary>
    public static CipherSettings? Settings { get; set; }

    /// <summary>Only characters of the alphabet survive the way there and back.</summary>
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
        // Whole turns of the alphabet keep the sum above zero; a key byte is less than five of them.
        int turns = 5 * settings.Alphabet.Length;
        return Shift(text, settings.Alphabet, i => turns - key[(i + KeyOffset) % KeyLength]);
    }

    /// <summary>Nothing signs yet.</summary>
    public static byte[]? SignData(string text) => null;

    public static byte[]? SignData(byte[] data) => null;

    /// <summary>No signature is valid until there is a key to check it with, so logins by profile id are refused.</summary>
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
            // An unknown character has position -1; as an unsigned sum it still lands in the alphabet.
            uint sum = (uint)(alphabet.IndexOf((char)bytes[i]) + shift(i));
            bytes[i] = (byte)alphabet[(int)(sum % (uint)alphabet.Length)];
        }
        return Encoding.UTF8.GetString(bytes);
    }
}
