namespace Roadmirth.Engine;

/// The light of the moment, as everything outside sees it. Colours are linear. The sky writes it, drawing reads it.
public sealed class Atmosphere
{
    /// Towards the sun, or the moon at night.
    public Vector3 ToSun { get; set; } = Vector3.Normalize(new(.4f, .6f, -.3f));
    /// Where the sky is bright: at the sun, even when it stands below the horizon. Without it, where the light comes from.
    public Vector3? SunAt { get; set; }
    /// What of it shines on the clouds, if the land gets more than that from both.
    public Vector3? SunAloft { get; set; }
    /// It is over the horizon. The clock's evening begins before that ends, and its morning after it has begun.
    public bool IsSunUp => SunAt is { Y: > .03f };
    public Vector3 Sun { get; set; } = new(2.4f, 2.1f, 1.7f);
    /// Light from above and from the ground.
    public Vector3 Sky { get; set; } = new(.42f, .52f, .68f);
    public Vector3 Ground { get; set; } = new(.20f, .18f, .15f);
    /// Colour of what the land throws back, as bright as white.
    public Vector3 Soil { get; set; } = new(1, .94f, .82f);
    public Vector3 Zenith { get; set; } = new(.12f, .30f, .62f);
    public Vector3 Middle { get; set; } = new(.30f, .48f, .72f);
    /// The horizon under the sun, and away from it.
    public Vector3 Horizon { get; set; } = new(.68f, .74f, .80f);
    public Vector3 Low { get; set; } = new(.48f, .60f, .75f);
    /// Around the sun.
    public Vector3 Glow { get; set; } = new(.5f, .35f, .2f);
    /// How bright the sun's disc is, and how much of its light shadows take.
    public float Disc { get; set; } = 1;
    public float Shade { get; set; } = 1;
    /// How soft their edges are: 0 in the sun, 1 below a closed sky.
    public float Soft { get; set; }
    /// How much the sun dazzles a lens that looks at it.
    public float Flare { get; set; }
    /// How much of the sky shiny things mirror.
    public float Mirrored { get; set; } = 1;
    /// Without a place of its own the moon stands where the light comes from at night.
    public Vector3? ToMoon { get; set; }
    public Vector3 Moon { get; set; } = new(1, .97f, .88f);
    public float Stars { get; set; } = 1;
    /// Over everything that is lit.
    public Vector3 Filter { get; set; } = Vector3.One;
    /// 0 by day, 1 at night: stars, windows, eyes that got used to it.
    public float Dark { get; set; }
    /// All lamps at once: 0 off, 1 lit.
    public float Lamps { get => StreetLamps; set => StreetLamps = WallLamps = Windows = Signs = value; }
    /// Along streets, with the light below them; under roofs and on walls; behind windows; neon, landmarks and the like.
    public float StreetLamps { get; set; }
    public float WallLamps { get; set; }
    public float Windows { get; set; }
    public float Signs { get; set; }
    public float Exposure { get; set; } = 1;
    /// By which share more one sees whose eyes got used to the shade.
    public float Widened { get; set; }
    /// Share lost per metre, and what low mist takes besides: all of it at MistLevel, a third MistHeight above that.
    public float Haze { get; set; } = .00011f;
    public float Mist { get; set; }
    /// What the dust of dry land adds to its haze.
    public float Dust { get; set; }
    public float MistLevel { get; set; }
    public float MistHeight { get; set; } = 20;
    /// Share of the sky that clouds cover.
    public float Clouds { get; set; } = .4f;
    /// Thin ones, far above the others.
    public float HighClouds { get; set; } = .3f;
    public Vector3 CloudColour { get; set; } = Vector3.One;
    public Vector3 HighCloudColour { get; set; } = Vector3.One;
    /// How far clouds have wandered, in sizes of their picture. It repeats after CloudsRepeat.
    public float CloudDrift { get; set; }
    public const float CloudsRepeat = 10;
    /// Lightning: how strong now, and where in the world.
    public float Flash { get; set; }
    public Vector3 FlashAt { get; set; }
    /// Roads, from 0 to 1: how dark water makes them, how much they mirror, how much stands in puddles, how strongly drops ring there.
    public float Wet { get; set; }
    public float Sheen { get; set; }
    public float Puddles { get; set; }
    public float Ripples { get; set; }
    /// How wet everything else in the open is.
    public float Damp { get; set; }
    /// Rain that falls now, and the share of it that reaches the player: none under a roof.
    public float Rain { get; set; }
    public float Open { get; set; } = 1;
    /// Metres a second, x and z.
    public Vector2 Wind { get; set; } = new(1, .4f);
    /// In rain and fog lamps are seen by day, too: from 0 to 1.
    public float Murk => Math.Clamp(Math.Max(Rain * 1.6f, (Haze - .0012f) / .004f), 0, 1);
}
