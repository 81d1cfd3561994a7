using System.Globalization;

namespace Quillfen;

/// <summary>An office on the rail: won, held, or still to come.</summary>
public sealed class CandidateProgressGridItem : IconAndLabelBehaviour
{
    public enum NodeType
    {
        Default = 0,
        Milestone = 1,
        /// <summary>Where everybody begins.</summary>
        Small = 2,
    }

    /// <summary>Where the light is that creeps to the next office.</summary>
    public enum HighlightState
    {
        None = 0,
        Left = 1,
        Center = 2,
        Right = 3,
    }

    public Image defaultNode = null!;
    public Image defaultNodeHighlight = null!;
    public Image milestoneNode = null!;
    public Image milestoneNodeHighlight = null!;
    public Image smallNode = null!;
    public Image smallNodeHighlight = null!;
    public Image leftConnector = null!;
    public Image leftNodeHighlight = null!;
    public Image rightConnector = null!;
    public Image rightNodeHighlight = null!;

    /// <summary>Over the node of an office that is won, and of the one that is held.</summary>
    public SceneObject passedNode = null!;
    public SceneObject currentNode = null!;
    public Text currentLabel = null!;
    public SKColor passedColor = SKColors.White;
    public SKColor aheadColor = SKColors.White;

    public int level { get; private set; }
    public NodeType nodeType { get; private set; }
    public HighlightState highlightState { get; private set; }

    public void Populate(int newLevel, HighlightState state)
    {
        SetLevel(newLevel);
        SetHighlightState(state);
    }

    public void SetLevel(int newLevel)
    {
        level = newLevel;
        labelText = currentLabel.Value = level.ToString(CultureInfo.InvariantCulture);
        leftConnector.Object.SetActive(level > 0);
        SetNodeType(level == 0 ? NodeType.Small : CandidateManager.instance.GetCandidateMilestone(level) != null ? NodeType.Milestone : NodeType.Default);
    }

    public void SetNodeType(NodeType type)
    {
        nodeType = type;
        defaultNode.Object.SetActive(type == NodeType.Default);
        milestoneNode.Object.SetActive(type == NodeType.Milestone);
        smallNode.Object.SetActive(type == NodeType.Small);
    }

    public void SetHighlightState(HighlightState state)
    {
        highlightState = state;
        leftNodeHighlight.Object.SetActive(state == HighlightState.Left);
        rightNodeHighlight.Object.SetActive(state == HighlightState.Right);
        foreach (var highlight in new[] { defaultNodeHighlight, milestoneNodeHighlight, smallNodeHighlight })
            highlight.Object.SetActive(state == HighlightState.Center);
    }

    /// <summary>The candidate holds the office of this level now.</summary>
    public void SetCurrentLevel(int currentLevel)
    {
        passedNode.SetActive(level < currentLevel);
        defaultNode.Object.SetActive(nodeType == NodeType.Default && level >= currentLevel); // A long number would stand out behind the tick.
        currentNode.SetActive(level == currentLevel);
        leftConnector.Color = level <= currentLevel ? passedColor : aheadColor;
        rightConnector.Color = level < currentLevel ? passedColor : aheadColor;
    }
}
