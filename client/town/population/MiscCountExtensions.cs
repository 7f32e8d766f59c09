/*
 * Maps a counter to its icon's name; both population counters share one, and unlisted counters get
 * "exp".
 */
namespace Corvane.Gui.Town;

public static class MiscCountExtensions
{
    public static string GetIcon(this MiscCount.Types counter) => counter switch
    {
        MiscCount.Types.Population or MiscCount.Types.CurrentPopulation => "population",
        MiscCount.Types.Prosperity => "prosperity",
        _ => "exp",
    };
}
