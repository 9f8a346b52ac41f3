namespace Roadmirth.Engine.Desktop;

/// Variants of a shader; each name becomes a word that it can ask for. Buckets are drawn in this order.
[Flags]
enum Look
{
    None = 0,
    /// What is drawn: props that stand around, parts of models, otherwise pieces of scenery.
    Prop = 1, Part = 2, Soil = 4, Road = 8, Marks = 16, Ground = 8192,
    /// Some moving lamp reaches it.
    Lamped = 32,
    /// One level of detail gives way to the next.
    Fading = 64,
    Glass = 128,
    /// In the cab.
    Inside = 16384,
    /// Beyond the reach of shadows, where each pixel saves looking for them.
    Unshaded = 131072,
    /// The sky with its stars.
    Night = 262144,
    /// Roads mirror; yards in their puddles alone.
    Wet = 32768, Yard = 65536,
    /// For strong computers: finer surfaces; light that a later step turns into a picture.
    Fine = 256, Hdr = 512,
    /// In a garage, where lamps light what is inside; its own walls; its floor, which mirrors.
    Hall = 1 << 20, Own = 1 << 21, Polished = 1 << 22,
    Smooth = 1024, Occlusion = 2048, Bloom = 4096,
}
