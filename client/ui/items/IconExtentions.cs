namespace Corvane.Gui;

/// <summary>Finds the icons of items, currencies and requirements. GetIcon returns the name of an icon, GetIconSprite the icon itself.</summary>
public static class IconExtentions
{
    const string Unknown = "question";

    /// <summary>Returns the name of the stack's icon. If the icon is missing or isn't loaded yet, returns the name of a question mark.</summary>
    public static string GetIcon(this ItemStack stack)
    {
        string? name = StackLooks.Of(stack) is { } look ? look.GetIcon(stack)?.Name : GetName(stack);
        return GetIconSprite(name) != null ? name! : Unknown;
    }

    /// <summary>Returns the icon, or null if there is none or if it isn't loaded yet.</summary>
    public static Sprite? GetIconSprite(this ItemStack stack) => StackLooks.Of(stack) is { } look ? look.GetIcon(stack) : GetIconSprite(GetName(stack));

    /// <inheritdoc cref="GetIconSprite(ItemStack)"/>
    public static Sprite? GetIconSprite(this CurrencyType currency) => GetIconSprite(GetName(currency));

    /// <summary>Returns the icon of a level, population or prosperity requirement. Other requirements have no icon, so the result is null.</summary>
    public static Sprite? GetIconSprite(this Requirement.Type requirement) => GetIconSprite(requirement switch
    {
        Requirement.Type.Level => "exp",
        Requirement.Type.Population => "population",
        Requirement.Type.Prosperity => "prosperity",
        _ => null,
    });

    /// <summary>Does the same as <see cref="GetSpriteByName"/>, but also accepts null or an empty name, for which it returns null.</summary>
    public static Sprite? GetIconSprite(string? name) => string.IsNullOrEmpty(name) ? null : GetSpriteByName(name);

    /// <summary>Returns the sprite with this name. If its bundle isn't loaded yet, returns null and starts to load the bundle.</summary>
    public static Sprite? GetSpriteByName(string name)
    {
        if (App.Assets.Find<Sprite>(name) is { } loaded)
            return loaded;
        // Bundler throws an exception if no bundle contains the sprite.
        bool isInBundle = AssetStore.Finder?.Has(name) == true;
        return isInBundle ? Bundler.TryLoadPreloaded<Sprite>(name) : null;
    }

    /// <inheritdoc cref="GetIconSprite(ItemStack)"/>
    public static Sprite? GetSprite(this AssetReferenceSprite? reference) => GetIconSprite(reference?.guid);

    /// <summary>Shows a sprite. Null hides the image, which would otherwise appear as a white rectangle.</summary>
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
