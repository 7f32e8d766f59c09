/*
 * Passes three fixed tips, with texts from game data, to the base screen.
 */
namespace Corvane.Gui.Events;

/// <summary>Explains how the town week works.</summary>
public sealed class ArticlesTipScreen() : TipScreen(Header, ("newsLine", Texts[0]), ("frontPage", Texts[1]), ("time", Texts[2]))
{
    static readonly Lkey Header = "How news is made";

    /// <summary>
    /// Looked up on each access; the constructor needs at least three keys.
    /// </summary>
    static Lkey[] Texts => GameData.All<CoreEventPromoData>().First().taskKeys;
}
