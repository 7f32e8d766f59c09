namespace Corvane.Gui.Events;

/// <summary>A tab of the season's screen.</summary>
public abstract class SeasonPassBaseTab : UIComponent
{
    protected SeasonPassBaseTab() => this.In(Anchor.Fill);

    public abstract SeasonPassScreen.TabType Type { get; }

    /// <summary>The button that opens the tab.</summary>
    public required SideTab Button { get; init; }

    protected SeasonPassScreen Owner => Object.GetAbove<SeasonPassScreen>(inactive: true)!;

    /// <summary>Returns whether animations must stop, because the player has left the tab or the game has restarted.</summary>
    /// <param name="leaving">Cancelled when the player switches to another tab or closes the screen.</param>
    public bool IsLeft(CancellationToken leaving) => leaving.IsCancellationRequested || IsDestroyed || Profile.current == null;

    /// <summary>Shows the season's current state.</summary>
    /// <param name="screenData">The state that the player saw last. The tab can show it first, and then animate the changes. Null if there are none.</param>
    /// <param name="isTabUpdate">True if the tab was already open, so that it keeps its scroll position.</param>
    public abstract void SetView(SeasonPassProgress progress, SeasonPassScreen.ScreenData? screenData, bool isTabUpdate);
}
