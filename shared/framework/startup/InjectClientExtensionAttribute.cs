namespace Corvane;

/// <summary>Marks a static field through which the rules call an extension method of the client, because they can't refer to the client's code.</summary>
/// <remarks>
/// <para>The field must be a delegate with the name of the method. For example, the field <c>static Action&lt;Garden&gt;? ShowHarvest</c> of the class
/// <c>Garden</c> gets the client's method <c>static void ShowHarvest(this Garden garden)</c>.</para>
/// <para><see cref="SharedStartup.Run"/> sets the field if the client passes the method in <see cref="ReflectionInitializationContext.extensionDelegates"/>.
/// Otherwise, for example in a backend, the field stays null. If the client passes other methods, but not this one, an error is logged.</para>
/// <para>No rule needs this at present, so the client's call of <see cref="SharedStartup.Run"/> passes no methods. Add them there with the first field.</para>
/// </remarks>
[AttributeUsage(AttributeTargets.Field)]
public sealed class InjectClientExtensionAttribute : Attribute;
