namespace Corvane;

/// <summary>Whoever asks for something again says something else.</summary>
public static class LinesInTurn
{
    /// <param name="said">What everybody has said last.</param>
    /// <param name="person">Whose turn it is.</param>
    /// <param name="lines">What they have to say. After the last line comes the first.</param>
    /// <returns>The number of the line that comes now.</returns>
    public static int GoOn(this ItemCollection<CharacterData, int> said, CharacterData person, List<Lkey> lines)
    {
        int next = said.ContainsKey(person) ? said[person] + 1 : 0;
        return said[person] = next < lines.Count ? next : 0;
    }
}
