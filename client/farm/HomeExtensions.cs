/*
 * Casts the current scene, giving null for any other kind.
 */
using Corvane.World;

namespace Corvane.Farm;

public static class HomeExtensions
{
    extension(WorldController world)
    {
        public HomeScene? Home => world.CurrentScene as HomeScene;
    }
}
