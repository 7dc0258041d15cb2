"""The art toolkit: shapes from distance fields, one palette, levels of detail, glTF files and preview pictures."""
