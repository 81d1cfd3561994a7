using System.Numerics;

namespace Quillfen;

/// <summary>
/// Moves the mesh on its object as clips say in which its motion is baked, such as a flag in the wind: <c>Sheet columns=12 rows=2 PC2Parser rawDataItems=flag</c>.
/// </summary>
public sealed class PC2Parser : Component
{
    /// <summary>Names of the clips. Each has as many points as the mesh.</summary>
    public string[] rawDataItems = [];

    /// <summary>Samples a second of game time.</summary>
    public int framerate = 24;

    /// <summary>Pictures a second.</summary>
    public int updateRate = 40;
    public int frameOffset;
    public int startingAnimationIndex;

    /// <summary>Turns the clips, in degrees about each axis.</summary>
    public Vector3 rotationAdjustment;

    /// <summary>How much lighter a point gets for each unit that it comes nearer.</summary>
    public float light;

    PC2Animation?[] pc2Animations = [];
    MeshGraphic? mesh;
    Quaternion m_rotation;
    double currentFrame;
    int currentIndex;
    int targetIndex;
    double blendStartTime;
    float blendTime = 2;
    double lastTime;

    /// <summary>Flows over to another clip. Refused while it still does so, and for a clip that can't be played.</summary>
    public bool Blend(int index, float duration)
    {
        if (currentIndex != targetIndex || ClipAt(index) == null)
            return false;
        (targetIndex, blendTime, blendStartTime) = (index, duration, GameTime.Now);
        return true;
    }

    protected override void OnStart()
    {
        mesh = GetComponent<MeshGraphic>();
        if (mesh == null)
            return;
        pc2Animations = [.. rawDataItems.Select(PC2Animation.Get)];
        foreach (var (i, clip) in pc2Animations.Index())
        {
            if (clip == null || clip.vertexCount == mesh.Vertices.Length)
                continue;
            Log.Error($"{rawDataItems[i]}.pc2 has {clip.vertexCount} points, and the mesh of {Object.Name} {mesh.Vertices.Length}.");
            pc2Animations[i] = null;
        }
        var angles = rotationAdjustment * (MathF.PI / 180);
        m_rotation = Quaternion.CreateFromYawPitchRoll(angles.Y, angles.X, angles.Z);
        (currentIndex, targetIndex, currentFrame) = (startingAnimationIndex, startingAnimationIndex, frameOffset);
        if (light != 0)
            mesh.Colors = new SKColor[mesh.Vertices.Length];
        lastTime = GameTime.Now;
        UpdateMesh(mesh);
        Move(mesh);
    }

    /// <summary>Its step ended when it was switched off.</summary>
    protected override void OnEnable()
    {
        if (mesh != null)
            Move(mesh);
    }

    /// <summary>On a low-end device it stands still in its first picture.</summary>
    void Move(MeshGraphic seen)
    {
        if (!QualitySettingsHelper.IsLowEndDevice())
            StartStep(UpdateForEver(seen));
    }

    Steps UpdateForEver(MeshGraphic seen)
    {
        while (true)
        {
            if (seen.IsSeen)
                UpdateMesh(seen);
            yield return Wait.Seconds(1f / Math.Max(updateRate, 1));
        }
    }

    void UpdateMesh(MeshGraphic bent)
    {
        currentFrame += (GameTime.Now - lastTime) * framerate;
        lastTime = GameTime.Now;
        var share = currentIndex == targetIndex ? 0 : blendTime <= 0 ? 1 : (float)((GameTime.Now - blendStartTime) / blendTime);
        if (share >= 1)
            (currentIndex, share) = (targetIndex, 0);
        if (ClipAt(currentIndex) is not { } clip)
            return;
        for (var i = 0; i < clip.vertexCount; i++)
        {
            var place = clip.At(i, currentFrame);
            if (share > 0)
                place = Vector3.Lerp(place, ClipAt(targetIndex)!.At(i, currentFrame), share);
            Put(bent, i, Vector3.Transform(place, m_rotation));
        }
        bent.Redraw();
    }

    /// <summary>In clips y grows upwards.</summary>
    void Put(MeshGraphic bent, int corner, Vector3 place)
    {
        bent.Vertices[corner] = new(place.X, -place.Y);
        if (light == 0)
            return;
        var tone = (byte)Math.Clamp(225 + place.Z * light, 0, 255);
        bent.Colors[corner] = new(tone, tone, tone);
    }

    PC2Animation? ClipAt(int index) => pc2Animations.ElementAtOrDefault(index);
}
