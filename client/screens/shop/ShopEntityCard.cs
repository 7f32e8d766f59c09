/*
 * Builds one offer of the shop as a card with picture, name and a button for the price. Everything
 * is decided once in the constructor, from the requirement, the cost and the wallet at that
 * moment, so a later change shows only on a new card. A locked card is greyed and names what is
 * missing; an open one hands its offer to the buy callback.
 */
using Corvane.Kit;
using Corvane.Modules;

namespace Corvane.Gui;

/// <summary>Something for the farm, with its price or with what the player lacks for it.</summary>
public sealed class ShopEntityCard : UIComponent
{
    static readonly Tone Paper = new(Palette.White, Palette.White, Palette.Crust, Palette.Cocoa);

    public ShopEntityCard(ShopEntityItemData offer, Action<ShopEntityItemData> buy)
    {
        var data = offer.EntityData!;
        var missing = offer.GetRequirement();
        // The button shows only this first stack, though canPay checks the whole cost.
        var price = offer.Cost!.FirstOrDefault();
        bool isLocked = !missing.Satisfied(), canPay = Inventory.InstanceReadonly.Enough(offer.Cost!);

        // Pale when locked or too dear, otherwise coloured by whether the price is in cash. An
        // offer that is merely too dear stays clickable.
        var button = new BlockButton(!canPay || isLocked ? Tone.Milk : price.IsCurrency(CurrencyType.Cash) ? Tone.Plum : Tone.Leaf, radius: 22) { FontSize = 32 };
        if (isLocked)
        {
            // A reached limit is shown as numbers, such as 3/3, any other requirement in its own
            // words.
            button.Text = missing!.type == Requirement.Type.Limit ? $"{offer.Current}/{offer.Limit}" : missing.ToLString()!.ToString();
            button.Interactable = false;
        }
        else
        {
            button.Icon = price.GetIcon();
            button.Price = $"{price.amount:N0}";
            // Has to be set before the card's own Button copies Clicked below. On a locked card it
            // stays unset, so the picture does nothing either.
            button.Clicked = () => buy(offer);
        }
        button.Rect.Anchor = Anchor.FillBottom;
        button.Rect.Size = new(-36, 70);
        button.Rect.Position = new(0, 21);

        var name = Lettering.Plain(data.caption.ToString(), 28, isLocked ? Tone.Off.Ink : null);
        name.Rect.Anchor = Anchor.Bottom;
        name.Rect.Position = new(0, 99);
        var picture = Icons.Image(data.icon.guid, 190);
        picture.Rect.Position = new(0, 56);
        if (isLocked)
        {
            picture.Material = Grey.Material;
            picture.Color = Color.White.Fade(.6f);
        }
        // Many players tap the picture, not the price.
        With = [new ShapeImage { Shape = new BlockShape(isLocked ? Tone.Off : Paper, 26, 7) }, new Button { Clicked = button.Clicked }];
        Children = [new ShapeImage { Shape = new PlateShape(isLocked ? Tone.Off.Light : Color.Hex(0xEFF5D4), 100), TakesPointers = false, Rect = { Size = new(200), Position = new(0, 56) } }, picture, name, button];
        // int.MaxValue stands for no limit, so such an offer gets no count.
        if (!isLocked && offer.Limit < int.MaxValue)
            AddCount($"{offer.Current}/{offer.CurrentLimit}");
    }

    void AddCount(string text) => Object.AddChild(new Panel
    {
        With = [new ShapeImage { Shape = new PlateShape(Palette.Butter, 20), TakesPointers = false }, new Row { Padding = new(14, 4), Align = new(.5f), FitsWidth = true, FitsHeight = true }],
        Rect = { Anchor = Anchor.TopRight, Position = new(-12, -12) },
        Children = [Lettering.Plain(text, 24, Palette.Mocha)],
    });
}
