namespace Quillfen;

/// <summary>Sets of the layers that objects lie in, a bit for each.</summary>
public static class LayerUtil
{
    public static int IncludeLayers(params int[] layers) => layers.Aggregate(0, (mask, layer) => mask | 1 << layer);

    public static bool IsInLayer(int layer, int mask) => (mask & 1 << layer) != 0;

    public static bool IsInLayerMask(SceneObject go, int mask) => IsInLayer(go.Layer, mask);

    /// <summary>Puts an object into a layer, and with recursive all below it too.</summary>
    public static void SetLayer(SceneObject go, int layer, bool recursive)
    {
        go.Layer = layer;
        if (recursive)
            go.IterateChildren(child => child.Layer = layer, recursive);
    }
}
