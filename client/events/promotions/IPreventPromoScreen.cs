namespace Corvane.Events;

/// <summary>Marks screens that need the player's full attention. If the player becomes idle on one, no offer opens for that reason when it closes.</summary>
public interface IPreventPromoScreen;
