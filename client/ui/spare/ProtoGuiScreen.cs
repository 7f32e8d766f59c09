namespace Corvane.Gui;

/// <summary>A screen filled by code that answers nothing.</summary>
public abstract class ProtoGuiScreen : ProtoGuiScreen<object?>;
