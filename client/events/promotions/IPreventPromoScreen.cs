namespace Corvane.Events;

/// <summary>Marks screens that need the player's full attention. While one of them is on top, no offer opens for an idle player.</summary>
public interface IPreventPromoScreen;
