namespace Cheats;

/// <summary>Marks a method of <see cref="AltCommands"/> as a command that automated tests (AltVorn) call by its name.</summary>
/// <param name="action">What the command does, such as "Add money".</param>
[AttributeUsage(AttributeTargets.Method)]
public sealed class AltVornAttribute(string action) : Attribute
{
    /// <summary>The comment behind the command's example call in <see cref="AltCommands.Help"/>. By default, it is like "Add money example".</summary>
    public string Description { get; init; } = $"{action} example";
}
