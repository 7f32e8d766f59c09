namespace Corvane.Events;

/// <summary>Provides the data of a promotion's icon on the main screen, and handles clicks on it.</summary>
public interface IPromoIconMediator
{
    PromoBehaviour? Behaviour { get; }

    PromoData Config { get; }

    /// <summary>The time in which the promotion runs, or null if it has no end. For an announced event, the time from the announcement to the start.</summary>
    TimeRange? TimeRange { get; }

    /// <summary>The item that flies to the icon when the player gets it, or <see cref="ItemId.None"/>.</summary>
    ItemId TargetItemId { get; }

    PromoIconState GetState();

    /// <summary>Opens the screen that belongs to the icon. All icons ignore further clicks until the task completes.</summary>
    Task Click();
}

/// <summary>The current state of a promotion's icon on the main screen.</summary>
/// <param name="Progress">A short text with the player's progress, or null.</param>
/// <param name="Until">The time to which the icon counts down. Ignored if there is a progress text.</param>
/// <param name="HasNews">Whether the icon gets a mark because there is something for the player to do.</param>
public readonly record struct PromoIconState(string Icon, LString? Progress = null, Timestamp? Until = null, bool HasNews = false);
