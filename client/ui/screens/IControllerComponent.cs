namespace Corvane.Gui;

/// <summary>The common interface of <see cref="UIScreen"/> and <see cref="ObjectStateController"/>. No code uses it at present.</summary>
public interface IControllerComponent;
