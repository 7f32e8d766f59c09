using Corvane.Events;

namespace Corvane.Gui.Events;

/// <summary>A page about one promotion.</summary>
public static class PromoView
{
    /// <summary>What a screen about a promotion opens with.</summary>
    public class Data
    {
        public PromoBehaviour? promo { get; init; }

        /// <summary>It opens by itself.</summary>
        public bool autoshow { get; init; }

        /// <summary>Fetches what the screen can't be built without.</summary>
        public virtual Task Preload() => Task.CompletedTask;
    }
}
