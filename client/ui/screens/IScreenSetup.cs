namespace Corvane.Gui;

/// <summary>A screen that opens without data. Some of these screens only work in a certain situation, such as a running season.</summary>
public interface IScreenSetup
{
    /// <inheritdoc cref="IScreenSetup{T}.Setup"/>
    Task Setup();
}

/// <summary>A screen that opens with data. Screens can implement this interface for several types of data.</summary>
public interface IScreenSetup<in T>
{
    /// <summary>Updates the content of the screen. Called before the screen opens, and again if it is requested while it is already the top screen.</summary>
    /// <remarks>If this method fails, the exception is logged and the screen opens nevertheless.</remarks>
    Task Setup(T data);
}
