namespace Cheats;

/// <summary>Marks a command of <see cref="AltCommands"/>.</summary>
/// <param name="action">What the command does, such as "Add money".</param>
[AttributeUsage(AttributeTargets.Method)]
public sealed class AltVornAttribute(string action = "") : Attribute
{
    /// <summary>The text that <see cref="AltCommands.Help"/> shows behind the example call of the command.</summary>
    public string Description { get; init; } = $"{action} example";
}
