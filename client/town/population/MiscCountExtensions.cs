namespace Corvane.Gui.Town;

public static class MiscCountExtensions
{
    /// <summary>The name of its picture.</summary>
    public static string GetIcon(this MiscCount.Types counter) => counter switch
    {
        MiscCount.Types.Population or MiscCount.Types.CurrentPopulation => "population",
        MiscCount.Types.Prosperity => "prosperity",
        _ => "exp",
    };
}
