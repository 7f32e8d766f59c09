namespace Corvane;

/// <summary>A hash of a text that never changes, unlike the one that .NET gives. Saved choices depend on it.</summary>
public static class TextHash
{
    /// <summary>Even and odd characters are hashed apart. A zero character ends the text.</summary>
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
