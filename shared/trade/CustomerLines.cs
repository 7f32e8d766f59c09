namespace Corvane;

/// <summary>Chooses what a character says with each order. The character's lines follow one another in a fixed order.</summary>
public static class CustomerLines
{
    /// <summary>Returns the index of the text that the character says next, and stores it. After the last text, the first one follows.</summary>
    /// <param name="said">For each character, the index of the text that the character said last.</param>
    /// <param name="person">The character who speaks.</param>
    /// <param name="lines">The character's texts.</param>
    public static int GoOn(this ItemCollection<CharacterData, int> said, CharacterData person, List<Lkey> lines)
    {
        int next = said.ContainsKey(person) ? said[person] + 1 : 0;
        return said[person] = next < lines.Count ? next : 0;
    }
}
