namespace Corvane.Gallery;

/// <summary>The words over the old gate. Found letters shine; the rewards hang where their part of the words ends.</summary>
sealed class Inscription : UIComponent
{
    const float LetterSize = 58, Count = 230, End = 190, Stone = 118;

    /// <param name="width">Of the beam.</param>
    /// <param name="found">From 0 to 1.</param>
    /// <param name="count">In numbers.</param>
    /// <param name="rewards">Their pictures, and the part of the words that each needs. The last one stands at the end.</param>
    /// <param name="possible">What could come on top of it.</param>
    public Inscription(float width, float found, string count, IReadOnlyList<(string Icon, float At)> rewards, float possible = 0)
    {
        const string words = "THE RIVER KEEPS WHAT YOU LEND IT";
        Rect.Size = new(width, Stone);
        With = [new ShapeImage { Shape = new StoneBeamShape(), TakesPointers = false }];
        float before = count == "" ? 60 : Count, after = rewards.Count == 0 ? 60 : End, room = width - before - after, size = LetterSize * MathF.Min(1, (room - 20) / Lettering.Plain(words, LetterSize).Measure().X), length = Lettering.Plain(words, size).Measure().X + 8;
        float left = before + (room - length) / 2;
        var carved = Lettering.Plain(words, size, Color.Hex(0xA2937F));
        carved.Shadow = (Color.Hex(0xFBF5E9), new(0, -3));
        this.Add(carved.At(left, 14, length, 76));
        if (possible > 0)
            AddPart(found + possible, Lettering.Plain(words, size, Color.Hex(0xE89A2E)));
        AddPart(found, Lettering.Outlined(words, size, Color.Hex(0x9A5A14), Color.Hex(0xFFE48F), .16f));
        if (count != "")
            this.Add(new Amount("gateLetter", count, 40).Around(Count / 2 + 12, 52));
        for (int i = 0; i < rewards.Count; i++)
        {
            var (icon, at) = rewards[i];
            bool isLast = i == rewards.Count - 1, isReached = found >= at;
            float radius = isLast ? 74 : 46, x = isLast ? width - End / 2 - 14 : left + at * length;
            // What only the possible part would bring calls for attention.
            if (!isReached && found + possible >= at)
            {
                radius *= 1.16f;
                var light = Icons.Image("fx-glow", radius * 4);
                light.Color = Color.Hex(0xFFC24A).Fade(.9f);
                this.Add(light.Around(x, Stone + 8));
            }
            this.Add(new Award(icon, radius: radius, isReached: isReached).Around(x, isLast ? 58 : Stone + 8));
        }

        // Whole letters only.
        void AddPart(float part, Label label)
        {
            const float outline = 5;
            int letters = (int)(part * words.Length);
            float end = part >= 1 ? length + outline : Lettering.Plain(words[..letters].TrimEnd(), size).Measure().X + outline;
            var window = new Panel { With = [new Mask()] };
            window.Add(label.At(outline, 0, length, 76));
            this.Add(window.At(left - outline, 14, end + outline, 76));
        }
    }
}
