/*
 * Selects how Image builds its mesh and where filling starts.
 */
namespace Engine;

public enum ImageStyle { Plain, NineSlice, Tiled, Filled }
public enum FillFrom { Left, Right, Bottom, Top, Clockwise, CounterClockwise }
