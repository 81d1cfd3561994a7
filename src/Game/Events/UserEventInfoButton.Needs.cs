namespace Quillfen;

/// <summary>Leads to the live event. There is no such button yet.</summary>
public sealed partial class UserEventInfoButton : BaseFeatureButton
{
    public static class Events
    {
        /// <summary>There is an event to visit.</summary>
        public static readonly Callbacks OnActiveButton = new();
        public static readonly Callbacks OnClick = new();
    }

    public override void Refresh()
    {
    }

    public override void OnClick()
    {
    }
}
