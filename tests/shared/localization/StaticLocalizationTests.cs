using Corvane;

namespace Corvane.Tests
{
    public class StaticLocalizationTests
    {
        [Fact]
        public void TextKeysAreDerivedFromClassAndFieldNames()
        {
            foreach (var type in new[] { typeof(Gui.Shop), typeof(Gui.Shop.Row), typeof(TutorialSamples.Steps), typeof(Prefixed), typeof(Tables) })
                for (int i = 0; i < 2; i++)
                    StaticLocalization.LocalizeStaticKeys(type, null);

            Assert.Equal(
                "UI.Shop.title given UI.Shop.price UI.Shop.Row.title Tutorial.Steps.first Ads.text",
                string.Join(' ', Gui.Shop.title.key, Gui.Shop.named.key, Gui.Shop.price.key, Gui.Shop.Row.title.key,
                    TutorialSamples.Steps.first.key, Prefixed.text.key));

            // Without a LocalizationPrefix, the keys of classes outside the namespaces "Gui" and "Tutorial" begin with "Misc".
            Assert.Equal("Misc.Tables.byKey.First", Tables.byKey[Key.First]!.key);
            Assert.Equal(("Negative", "Misc.Tables.byKey.Negative"), (Tables.byKey[Key.Negative]!.placeholder, Tables.byKey[Key.Negative]!.key));
            Assert.Equal("Misc.Tables.tips.2", Tables.tips[2].key);
            Assert.Equal("Misc.Tables.languages.Rus", Tables.languages["Rus"]!.key);
            Assert.Equal("Misc.Tables.afterNothing", Tables.afterNothing.key);
        }

        [LocalizationPrefix("Ads")]
        class Prefixed
        {
            public static readonly Lkey text = "Watch";
        }
    }

    class Tables
    {
        public static readonly LkeyCollection<Key> byKey = new() { { Key.First, "The first" } };
        public static readonly LkeyList tips = new(3);
        public static readonly LkeyStringCollection languages = new();
        public static readonly LkeyList? nothing = null;
        public static readonly Lkey afterNothing = "Behind a table that was forgotten";
    }
}

namespace Corvane.Gui
{
    class Shop
    {
        public static readonly Lkey title = "Shop";
        public static readonly Lkey named = ("given", "Named");
        public static readonly Lkey<int> price = "[n] coins";

        public class Row
        {
            public static readonly Lkey title = "Row";
        }
    }
}

namespace TutorialSamples
{
    class Steps
    {
        public static readonly Lkey first = "First";
    }
}
