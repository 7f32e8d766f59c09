namespace Corvane.Gui;

/// <summary>A screen without a result whose content is built with a <see cref="ProtoGui"/>.</summary>
public abstract class ProtoGuiScreen : ProtoGuiScreen<object?>;
