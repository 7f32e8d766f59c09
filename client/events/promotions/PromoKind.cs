using Corvane.Gui.Events;

namespace Corvane.Events;

/// <summary>Tells the promotion system how to handle one class of promotions. Listed in the <see cref="Feature"/> that it belongs to.</summary>
public abstract record PromoKind(Type Data) : IFeaturePart
{
    static readonly Dictionary<Type, PromoKind> Kinds = Features.All<PromoKind>().ToDictionary(kind => kind.Data);

    /// <summary>Opens the main screen of the event's mini-game. Null opens the common one.</summary>
    public Func<MinigamesMainScreen.Data, Task<MinigamesMainScreen>>? ShowMainScreen { get; init; }

    /// <summary>Returns the kind for the promotion's class or its nearest base class, or null.</summary>
    public static PromoKind? Find(PromoData data)
    {
        for (var type = data.GetType(); type != null; type = type.BaseType)
            if (Kinds.TryGetValue(type, out var kind))
                return kind;
        return null;
    }

    public abstract PromoBehaviour CreateBehaviour(PromoData data);
}

/// <typeparam name="T">The class of the promotion's record.</typeparam>
/// <param name="Create">Creates the client side of a promotion.</param>
public sealed record PromoKind<T>(Func<T, PromoBehaviour> Create) : PromoKind(typeof(T)) where T : PromoData
{
    public override PromoBehaviour CreateBehaviour(PromoData data) => Create((T)data);
}
