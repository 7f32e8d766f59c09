namespace Corvane.Gui.Events;

/// <summary>A page of the season's window.</summary>
public abstract class SeasonPassBaseTab : UIComponent
{
    protected SeasonPassBaseTab()
    {
        Rect.Anchor = Anchor.Fill;
        Rect.Margins = 0;
    }

    public abstract SeasonPassScreen.TabType Type { get; }

    /// <summary>The game has ended or begun anew while something was shown.</summary>
    protected bool IsGone => IsDestroyed || Profile.current == null;

    /// <summary>The player watches nothing here any more.</summary>
    /// <param name="leaving">They turn to something else.</param>
    protected bool IsLeft(CancellationToken leaving) => leaving.IsCancellationRequested || IsGone;

    protected SeasonPassScreen Owner => Object.GetAbove<SeasonPassScreen>(inactive: true)!;

    /// <param name="progress">The season that runs.</param>
    /// <param name="screenData">What the player hasn't seen yet. Null when that is over.</param>
    /// <param name="isTabUpdate">The page was open already.</param>
    public abstract void SetView(SeasonPassProgress progress, SeasonPassScreen.ScreenData? screenData, bool isTabUpdate);
}
