namespace Corvane;

/// <summary>Calculates hashes of texts that are the same in every process, unlike .NET's own. Players' experiment groups depend on them.</summary>
public static class TextHash
{
    /// <summary>Returns the hash of a text. The text ends at the first zero character.</summary>
    public static uint Of(string text)
    {
        uint even = 5381, odd = 5381;
        for (int i = 0; i < text.Length && text[i] != 0; i++)
            if (i % 2 == 0)
                even = (even * 33) ^ text[i];
            else
                odd = (odd * 33) ^ text[i];
        return even + odd * 1566083941;
    }
}
