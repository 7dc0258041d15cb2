"""The Halyard Constabulary."""
from people.cast.measures import WOMAN
from people.cast.registry import person
from people.clothes import arms, duty_belt, shirt_collar, shoes, top, trousers
from people.faces import face, hat
from people.hair import hair
from people.person import Person


@person('NPC/Police2Weak')
def constable():
    who = Person(**{**WOMAN, 'muscle': 0.25, 'chest': 0.94, 'arm': 0.88, 'height': 0.975, 'smile': 0.9})
    face(who, 'olive', 'eye_brown', 'lip_light', 'hair_dark')
    hair(who, 'knot2', 'hair_dark', hat=True)
    hat(who, 'police', 'police', 'police_dark')
    top(who, 'police', 0.985, sleeve=0.20, neck=1.482, slope=0.30)
    shirt_collar(who, 'police_dark', tie='police_dark')
    arms(who, 'olive', 0.16)
    trousers(who, 'police_dark', belt='black', stripe='police')
    shoes(who, 'black', 'black', 'leather')
    duty_belt(who)
    return who
