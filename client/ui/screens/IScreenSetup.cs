namespace Corvane.Gui;

/// <summary>A screen that opens without data.</summary>
public interface IScreenSetup
{
    /// <inheritdoc cref="IScreenSetup{T}.Setup"/>
    Task Setup();
}

/// <summary>A screen that opens with data. It may take several kinds of them.</summary>
public interface IScreenSetup<in T>
{
    /// <summary>Brings the screen up to date before it is shown, and again when it is asked for while it is open on top.</summary>
    /// <remarks>A failure is logged, and the screen opens all the same.</remarks>
    Task Setup(T data);
}
