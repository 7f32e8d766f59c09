using Corvane.Gui.Events;

namespace Corvane.Events;

/// <summary>What only a feature knows about its promotions.</summary>
public abstract record PromoKind(Type Data) : IFeaturePart
{
    static readonly Dictionary<Type, PromoKind> Kinds = Features.All<PromoKind>().ToDictionary(kind => kind.Data);

    /// <summary>Opens the main screen of the game that such an event is about. Null: it has the common one.</summary>
    public Func<MinigamesMainScreen.Data, Task<MinigamesMainScreen>>? ShowMainScreen { get; init; }

    /// <summary>That of the class of the promotion, or else of the next class above it that has one.</summary>
    public static PromoKind? Find(PromoData data)
    {
        for (var type = data.GetType(); type != null; type = type.BaseType)
            if (Kinds.TryGetValue(type, out var kind))
                return kind;
        return null;
    }

    public abstract PromoBehaviour CreateBehaviour(PromoData data);
}

/// <typeparam name="T">The configuration of such a promotion.</typeparam>
/// <param name="Create">Follows one on the player's side.</param>
public sealed record PromoKind<T>(Func<T, PromoBehaviour> Create) : PromoKind(typeof(T)) where T : PromoData
{
    public override PromoBehaviour CreateBehaviour(PromoData data) => Create((T)data);
}
