namespace Corvane.Gui;

/// <summary>The pictures of all that can be owned, earned or required: as loaded sprites, or by name for the parts of the kit.</summary>
public static class IconExtentions
{
    /// <summary>Stands for what has no picture.</summary>
    const string Unknown = "question";

    /// <summary>The picture's name, one that exists in any case.</summary>
    public static string GetIcon(this ItemStack stack)
    {
        string? name = StackLooks.Of(stack) is { } look ? look.GetIcon(stack)?.Name : GetName(stack);
        return GetIconSprite(name) != null ? name! : Unknown;
    }

    /// <summary>Null where there is no picture, or where it isn't loaded yet.</summary>
    public static Sprite? GetIconSprite(this ItemStack stack) => StackLooks.Of(stack) is { } look ? look.GetIcon(stack) : GetIconSprite(GetName(stack));

    /// <inheritdoc cref="GetIconSprite(ItemStack)"/>
    public static Sprite? GetIconSprite(this CurrencyType currency) => GetIconSprite(GetName(currency));

    /// <summary>Only levels and the numbers of the town have one.</summary>
    public static Sprite? GetIconSprite(this Requirement.Type requirement) => GetIconSprite(requirement switch
    {
        Requirement.Type.Level => "exp",
        Requirement.Type.Population => "population",
        Requirement.Type.Prosperity => "prosperity",
        _ => null,
    });

    public static Sprite? GetIconSprite(string? name) => string.IsNullOrEmpty(name) ? null : GetSpriteByName(name);

    /// <summary>Pictures of bundles are read when they are first asked for, if the bundle is on the device.</summary>
    public static Sprite? GetSpriteByName(string name) =>
        App.Assets.Find<Sprite>(name) ?? (AssetStore.Finder?.Has(name) == true ? Bundler.TryLoadPreloaded<Sprite>(name) : null);

    /// <inheritdoc cref="GetIconSprite(ItemStack)"/>
    public static Sprite? GetSprite(this AssetReferenceSprite? reference) => GetIconSprite(reference?.guid);

    /// <summary>Null shows nothing, where an image without a sprite would be a white square.</summary>
    public static void Show(this Image image, Sprite? sprite)
    {
        image.Sprite = sprite;
        image.Enabled = sprite != null;
    }

    static string? GetName(ItemStack stack) => stack.stackType switch
    {
        StackType.Currency => GetName(stack.currencyType),
        StackType.Experience => "exp",
        StackType.Population => "population",
        StackType.Prosperity => "prosperity",
        _ => stack.IsAnyItem ? GameData.As<GameItem>(stack.itemId, throwOnNotFound: true)!.icon.guid : null,
    };

    static string? GetName(CurrencyType currency) => currency switch
    {
        CurrencyType.Cash => "cash",
        CurrencyType.Money => "money",
        CurrencyType.BlastEnergy => "blastEnergy",
        CurrencyType.StoryPoints => "storyPoints",
        CurrencyType.EventHP => "eventHP",
        CurrencyType.ExpeditionEnergy => "expeditionEnergy",
        _ => null,
    };
}
