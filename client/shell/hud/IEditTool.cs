namespace Corvane.Gui.Shell;

/// <summary>Changes something on the farm, and has all presses on the world meanwhile.</summary>
public interface IEditTool
{
    /// <summary>The player changes their mind.</summary>
    void StopEditing();
}
