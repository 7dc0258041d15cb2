"""Cars and motorbikes."""
