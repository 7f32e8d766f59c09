/*
 * Passes a header and three pairs of key and text to the base class, which does the rest.
 */
namespace Corvane.Gui.Story;

/// <summary>Explains how tales work.</summary>
public sealed class TaleTipScreen() : TipScreen(Header, ("lampOil", Oil), ("meylin", Tasks), ("gateLetter", Letters))
{
    /// <summary>
    /// The texts must be static, because arguments to a base constructor can't read instance
    /// fields.
    /// </summary>
    static readonly Lkey Header = "How a tale goes";
    static readonly Lkey Oil = "Orders from the board bring lamp oil.";
    static readonly Lkey Tasks = "Oil pays for tasks. Each one uncovers some letters.";
    static readonly Lkey Letters = "Letters bring rewards. Once you can read it all, the best one is yours.";
}
