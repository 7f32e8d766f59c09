namespace Corvane.Gui.Shell;

/// <summary>A tool that changes the farm. While it is active, it receives all clicks on the world.</summary>
public interface IEditTool
{
    /// <summary>Cancels the current change and puts the tool away.</summary>
    void StopEditing();
}
