namespace Corvane;

/// <summary>Marks a static field through which the rules call an extension method of the client, because they can't refer to the client's code.</summary>
/// <remarks>
/// The field must be a delegate with the name of the method. For example, the field <c>static Action&lt;Garden&gt; ShowHarvest</c> of the class <c>Garden</c>
/// gets the client's method <c>static void ShowHarvest(this Garden garden)</c>. <see cref="ClientExtensions"/> sets the fields at start-up.
/// The game doesn't need any yet.
/// </remarks>
[AttributeUsage(AttributeTargets.Field)]
public sealed class InjectClientExtensionAttribute : Attribute;
