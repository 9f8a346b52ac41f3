namespace Roadmirth.World;

/// Four walls and a roof, for what nobody sees from close by.
static class PlainHouse
{
    const float buried = 4, eaves = .7f;

    /// Size: up to the eaves. Gable: how much higher its ridge is, which runs along its own x axis. Thick: a roof of tiles with a white edge, for who comes near.
    public static void Build(MeshBuilder mesh, Vector3 size, float gable, Vector3 wall, Vector3 roof, float thick = 0)
    {
        var half = size / 2;
        float ridge = size.Y + gable, low = size.Y - gable * eaves / half.Z, wide = half.X + eaves, deep = half.Z + eaves;
        foreach (int s in (ReadOnlySpan<int>)[-1, 1])
        {
            if (thick > 0) mesh.Fabric = Fabric.Tiles;
            mesh.Face(new(0, 1, s), roof, new(-wide, ridge, 0), new(wide, ridge, 0), new(wide, low, s * deep), new(-wide, low, s * deep));
            if (thick > 0)
            {
                mesh.Fabric = Fabric.None;
                Vector3 edge = Hex(0xF1ECE0), down = Vector3.UnitY * thick;
                Vector3 eave = new(wide, low, s * deep), other = eave with { X = -wide };
                mesh.Face(new(0, 0, s), edge, eave, other, other - down, eave - down);
                mesh.Face(-Vector3.UnitY, wall * .6f, new Vector3(wide, ridge, 0) - down, eave - down, other - down, new Vector3(-wide, ridge, 0) - down);
                foreach (int end in (ReadOnlySpan<int>)[-1, 1]) mesh.Face(new(end, 0, 0), edge, new(end * wide, ridge, 0), new(end * wide, low, s * deep), new Vector3(end * wide, low, s * deep) - down, new Vector3(end * wide, ridge, 0) - down);
            }
            mesh.Face(new(0, 0, s), wall, new(-half.X, -buried, s * half.Z), new(half.X, -buried, s * half.Z), new(half.X, size.Y, s * half.Z), new(-half.X, size.Y, s * half.Z));
            mesh.Face(new(s, 0, 0), wall, new(s * half.X, ridge, 0), new(s * half.X, size.Y, half.Z), new(s * half.X, -buried, half.Z), new(s * half.X, -buried, -half.Z), new(s * half.X, size.Y, -half.Z));
        }
    }
}
