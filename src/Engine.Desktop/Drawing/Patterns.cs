namespace Roadmirth.Engine.Desktop;

/// The pictures from which shaders make clouds, leaves and rock. They take long to draw and never change: all painters share them.
sealed unsafe class Patterns
{
    readonly Gpu gpu;
    readonly uint grain, heaps, leaves, smooth;
    uint hewn, jointed;
    bool isHewing;
    volatile byte[]? rock, redRock;

    public Patterns(Gpu gpu)
    {
        this.gpu = gpu;
        fixed (byte* noise = Grain.Picture()) grain = gpu.Texture(Grain.Size, Grain.Size, Texels.Pair, noise, repeats: true, hasMips: true);
        fixed (byte* clouds = CloudHeaps.Picture()) heaps = gpu.Texture(CloudHeaps.Size, CloudHeaps.Size, Texels.Colour, clouds);
        fixed (byte* leafage = Leafage.Picture()) leaves = gpu.Texture(Leafage.Size, Leafage.Size, Texels.Colour, leafage, repeats: true, hasMips: true);
        smooth = gpu.Plain(0x80808080);
    }

    public void Bind(bool isFine)
    {
        gpu.Bind(Programs.Unit("Grain"), grain);
        gpu.Bind(Programs.Unit("Heaps"), heaps);
        gpu.Bind(Programs.Unit("Leaves"), leaves);
        if (!isFine) return;
        Hew();
        gpu.Bind(Programs.Unit("Hewn"), hewn != 0 ? hewn : smooth);
        gpu.Bind(Programs.Unit("Jointed"), jointed != 0 ? jointed : smooth);
    }

    /// Made aside when first asked for, as the game loads: weak computers do without. Until then rock is smooth.
    void Hew()
    {
        if (!isHewing) Crew.BuildAside(() => (rock, redRock) = (HewnRock.Picture(), JointedRock.Picture()));
        isHewing = true;
        if (redRock == null) return;
        fixed (byte* texels = rock) hewn = gpu.Texture(HewnRock.Size, HewnRock.Size, Texels.Colour, texels, repeats: true, hasMips: true);
        fixed (byte* texels = redRock) jointed = gpu.Texture(JointedRock.Width, JointedRock.Height, Texels.Colour, texels, repeats: true, hasMips: true);
        (rock, redRock) = (null, null);
    }
}
