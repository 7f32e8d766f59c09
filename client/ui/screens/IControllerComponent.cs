namespace Corvane.Gui;

/// <summary>A marker interface for <see cref="UIScreen"/> and <see cref="ObjectStateController"/>.</summary>
public interface IControllerComponent;
