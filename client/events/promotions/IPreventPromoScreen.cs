namespace Corvane.Events;

/// <summary>Marks screens that need the player's full attention. If the player becomes idle on one of them, this doesn't trigger an offer.</summary>
public interface IPreventPromoScreen;
