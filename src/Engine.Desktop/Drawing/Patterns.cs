namespace Roadmirth.Engine.Desktop;

/// The pictures from which shaders make clouds, leaves and rock. They take long to draw and never change: all painters share them.
sealed unsafe class Patterns
{
    readonly Gpu gpu;
    readonly uint grain, heaps, leaves, smooth;
    uint deck, hewn, jointed;
    bool isRefining;
    volatile byte[]? rock, redRock, banks;

    public Patterns(Gpu gpu)
    {
        this.gpu = gpu;
        fixed (byte* noise = Grain.Picture()) grain = gpu.Texture(Grain.Size, Grain.Size, Texels.Pair, noise, repeats: true, hasMips: true);
        fixed (byte* clouds = CloudHeaps.Picture()) heaps = gpu.Texture(CloudHeaps.Size, CloudHeaps.Size, Texels.Colour, clouds, hasMips: true);
        fixed (byte* leafage = Leafage.Picture()) leaves = gpu.Texture(Leafage.Size, Leafage.Size, Texels.Colour, leafage, repeats: true, hasMips: true);
        smooth = gpu.Plain(0x80808080);
    }

    public void Bind(bool isFine)
    {
        gpu.Bind(Programs.Unit("Grain"), grain);
        gpu.Bind(Programs.Unit("Heaps"), heaps);
        gpu.Bind(Programs.Unit("Leaves"), leaves);
        if (!isFine) return;
        Refine();
        gpu.Bind(Programs.Unit("Hewn"), hewn != 0 ? hewn : smooth);
        gpu.Bind(Programs.Unit("Jointed"), jointed != 0 ? jointed : smooth);
        gpu.Bind(Programs.Unit("Deck"), deck);
    }

    /// Made aside when first asked for, as the game loads: weak computers do without. Until then rock is smooth, and no clouds close the sky.
    void Refine()
    {
        if (!isRefining) Crew.BuildAside(() => (rock, redRock, banks) = (HewnRock.Picture(), JointedRock.Picture(), CloudHeaps.Deck()));
        isRefining = true;
        if (banks == null) return;
        fixed (byte* texels = rock) hewn = gpu.Texture(HewnRock.Size, HewnRock.Size, Texels.Colour, texels, repeats: true, hasMips: true);
        fixed (byte* texels = redRock) jointed = gpu.Texture(JointedRock.Width, JointedRock.Height, Texels.Colour, texels, repeats: true, hasMips: true);
        fixed (byte* texels = banks) deck = gpu.Texture(CloudHeaps.Size, CloudHeaps.Size, Texels.Colour, texels, hasMips: true);
        (rock, redRock, banks) = (null, null, null);
    }
}
