using Corvane.World;

namespace Corvane.Farm;

public static class HomeExtensions
{
    extension(WorldController world)
    {
        /// <summary>The scene of the farm and the town, or null if the player is elsewhere.</summary>
        public HomeScene? Home => world.CurrentScene as HomeScene;
    }
}
