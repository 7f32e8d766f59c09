namespace Corvane;

/// <summary>Marks a static field through which the rules call an extension method of the client, because they can't refer to the client's code.</summary>
/// <remarks>
/// The field must be a delegate with the name of the method. For example, the field <c>static Action&lt;Garden&gt; ShowHarvest</c> of the class <c>Garden</c>
/// gets the client's method <c>static void ShowHarvest(this Garden garden)</c>. Start-up sets the field if the client passes the method in
/// <see cref="ReflectionInitializationContext.extensionDelegates"/>. The game doesn't need this yet.
/// </remarks>
[AttributeUsage(AttributeTargets.Field)]
public sealed class InjectClientExtensionAttribute : Attribute;
