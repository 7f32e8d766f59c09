namespace Corvane;

/// <summary>
/// What the cipher of link payloads mixes in. Two installations read each other's links only when their
/// settings agree, so they come with the build and never from the code.
/// </summary>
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
