namespace Corvane.Kit;

/// <summary>Something that comes up over the world and goes again.</summary>
public interface IWindow
{
    /// <summary>What its cross does. None where the player can't close it.</summary>
    Action? Closing { get; }

    Tween Open();

    Tween Close();
}
