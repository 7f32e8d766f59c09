namespace Corvane.Bake.Models;

/// <summary>Builds what figures wear on the upper body: a shirt, an outfit over it, and a collar, bow or scarf.</summary>
/// <remarks>Heights are those of an average person, whose hips are at .54 and whose neck is at 1.1, see <see cref="Figures"/>.</remarks>
static class Clothes
{
    /// <summary>Returns the colour of the sleeves, and whether they cover the forearms.</summary>
    public static (Paint Paint, bool IsLong) Sleeve(PersonLook look) => look.Outfit switch
    {
        Outfit.Coat or Outfit.Overall => (look.Clothes, true),
        Outfit.Dress => (look.Shirt, true),
        _ => (look.Shirt, false),
    };

    public static Paint Cuff(PersonLook look) => look.Outfit switch
    {
        Outfit.Coat => look.Clothes * .82f,
        Outfit.Overall => look.Clothes * .85f,
        _ => look.Shirt * .95f,
    };

    /// <summary>Builds the neck, and all clothes except the hat, the sleeves, the trouser legs and the shoes.</summary>
    /// <param name="body">The surface of the person's body.</param>
    public static void Torso(Kit kit, PersonLook look, Skin body)
    {
        kit.Tube([(new(0, 1, 0), .09f), (new(0, 1.24f, .012f), .088f)], look.Skin * .97f);
        var shirt = look.Outfit == Outfit.Overall ? look.Clothes : look.Shirt;
        new Garments(kit, body).Wrap(low: .52f, high: 1.085f, shirt, lift: 0);
        AddOutfit(kit, look, body);
        AddNeckwear(kit, look, body);
        if (look.Wears is { } wears)
        {
            float chest = .3f * (1 + (look.Girth - 1) * .8f);
            using (kit.At(0, .78f, chest))
                wears(kit);
        }
    }

    /// <summary>Builds what the person wears over the shirt.</summary>
    static void AddOutfit(Kit kit, PersonLook look, Skin body)
    {
        switch (look.Outfit)
        {
            case Outfit.Dungarees:
                Outfits.Dungarees(kit, look, body);
                break;
            case Outfit.Apron:
                Outfits.Apron(kit, look);
                break;
            case Outfit.Dress:
                Outfits.Dress(kit, look);
                break;
            case Outfit.Coat:
                Outfits.Coat(kit, look);
                break;
            case Outfit.Waistcoat:
                Outfits.Waistcoat(kit, look, body);
                break;
            case Outfit.Overall:
                Outfits.Overall(kit, look, body);
                break;
            default:
                Outfits.Trousers(kit, look, body);
                break;
        }
    }

    /// <summary>Builds the scarf or the collar. The collar of a dress is part of the dress.</summary>
    static void AddNeckwear(Kit kit, PersonLook look, Skin body)
    {
        if (look.Scarf is { } scarf)
            Neckwear.Scarf(kit, body, scarf);
        else if (look.Outfit != Outfit.Dress)
        {
            var paint = look.Outfit == Outfit.Overall ? look.Clothes * .9f : look.Shirt.Lighter(.3f);
            // The collar lies on top of a coat.
            Neckwear.Collar(kit, body, paint, lift: look.Outfit == Outfit.Coat ? .045f : .02f);
        }
    }
}
