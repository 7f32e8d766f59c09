namespace Corvane;

/// <summary>The settings of the cipher for the payloads of links.</summary>
/// <remarks>Two builds can read each other's links only if these settings are equal.</remarks>
public sealed record CipherSettings
{
    const int AlphabetLength = 69;

    public CipherSettings(string salt, string alphabet)
    {
        if (alphabet.Length != AlphabetLength || alphabet.Distinct().Count() != AlphabetLength)
            throw new ArgumentException($"The cipher's alphabet needs {AlphabetLength} different characters.", nameof(alphabet));
        if (alphabet.Any(ch => ch is < ' ' or > '~'))
            throw new ArgumentException("The cipher's alphabet may only hold printable ASCII.", nameof(alphabet));

        Salt = salt;
        Alphabet = alphabet;
    }

    public string Salt { get; }

    public string Alphabet { get; }
}
