namespace Corvane.Gui;

/// <summary>An element of a list that builds its own content.</summary>
public interface IProtoGuiElement
{
    void Fill(ProtoGui gui);
}
