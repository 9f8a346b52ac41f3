using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Roadmirth.Engine.Desktop;

/// What one view tells all shaders, in the order of frame.glsl, which says what each value means.
[StructLayout(LayoutKind.Sequential)]
struct Frame
{
    public const int MostBeams = 8;

    public Matrix4x4 View;
    public Vector4 Eye, ToSun, Sun, Sky, Earth, Zenith, Middle, Horizon, Glow, Weather, Reach, Texel, Right, Up, Ahead;
    public ShadowRows Shadows;
    public BeamRows Beams;
    public Vector4 Many;
    public PatchRows Room;
    public Vector4 Cab;
    public Matrix4x4 Behind;
    public Vector4 Moon, MoonLight, Clouds, Flash, SunAt, Low, High;
    public HallRows Hall;
    public Vector4 HallSize, HallLight, Door, Water, NearLamp, NearLight, CabLight, ReadingLamp, Place, Rig, RigAt, SunAloft;
}

[InlineArray(12)]
struct ShadowRows { Vector4 first; }

[InlineArray(6)]
struct PatchRows { Vector4 first; }

[InlineArray(3)]
struct HallRows { Vector4 first; }

[InlineArray(3 * Frame.MostBeams)]
struct BeamRows { Vector4 first; }
