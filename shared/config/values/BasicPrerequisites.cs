namespace Corvane;

/// <summary>A player level and a city population; 0 asks for nothing.</summary>
public class BasicPrerequisites
{
    public int level;
    public int population;

    public bool Exists => level >= 1 || population > 0;
}
