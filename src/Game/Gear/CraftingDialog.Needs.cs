/*
 * Accepts a call to Populate and leaves the dialog unchanged.
 */
namespace Quillfen;

public sealed partial class CraftingDialog : BaseDialog
{
    public void Populate()
    {
    }
}
