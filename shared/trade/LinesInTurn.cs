namespace Corvane;

/// <summary>Chooses the next line for a character who makes several requests, so that lines don't repeat at once.</summary>
public static class LinesInTurn
{
    /// <summary>Returns the index of the character's next line and stores it. After the last line, the first one follows.</summary>
    /// <param name="said">The index of each character's last line.</param>
    /// <param name="person">The character who speaks.</param>
    /// <param name="lines">The character's lines.</param>
    public static int GoOn(this ItemCollection<CharacterData, int> said, CharacterData person, List<Lkey> lines)
    {
        int next = said.ContainsKey(person) ? said[person] + 1 : 0;
        return said[person] = next < lines.Count ? next : 0;
    }
}
