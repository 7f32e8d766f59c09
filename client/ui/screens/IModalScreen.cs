namespace Corvane.Gui;

/// <summary>A marker interface for screens that a click outside doesn't close. During a race, for example, that click may have been meant to steer.</summary>
public interface IModalScreen;
