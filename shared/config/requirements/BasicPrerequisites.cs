namespace Corvane;

/// <summary>A player level and a city population; 0 asks for nothing.</summary>
public class BasicPrerequisites : IHasPrerequisites
{
    /// <summary>Columns of the designers' sheets.</summary>
    public enum Columns
    {
        Level,
        Population,
    }

    [SheetColumn(Columns.Level)]
    public int level;

    [SheetColumn(Columns.Population)]
    public int population;

    public bool Exists => level >= 1 || population > 0;

    public Requirement? GetRequirement() => Requirement.Level(level, CompareType.GreaterOrEqual) + Requirement.Population(population);
}
