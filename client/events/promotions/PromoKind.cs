namespace Corvane.Events;

/// <summary>Defines how the promotion system handles one class of promotions. Each <see cref="Feature"/> lists the kinds of its own promotions.</summary>
public abstract record PromoKind(Type Data) : IFeaturePart
{
    static readonly Dictionary<Type, PromoKind> Kinds = Features.All<PromoKind>().ToDictionary(kind => kind.Data);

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
