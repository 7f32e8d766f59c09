namespace Corvane.Events;

/// <summary>Stands on the main screen for something that is on only for a while.</summary>
public interface IPromoIconMediator
{
    PromoBehaviour? Behaviour { get; }

    PromoData Config { get; }

    /// <summary>None for what has no end.</summary>
    TimeRange? TimeRange { get; }

    /// <summary>The thing whose rewards fly to the icon; none if there is no such thing.</summary>
    ItemId TargetItemId { get; }

    PromoIconState GetState();

    /// <returns>Ends when the player is done with it.</returns>
    Task Click();
}

/// <summary>What the icon of something tells at the moment.</summary>
/// <param name="Icon">Its picture.</param>
/// <param name="Progress">How far the player is with it, in a few letters.</param>
/// <param name="Until">Counted down where there is no progress to show.</param>
/// <param name="HasNews">There is something to fetch.</param>
public readonly record struct PromoIconState(string Icon, LString? Progress = null, Timestamp? Until = null, bool HasNews = false);
